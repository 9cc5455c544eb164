/** The stored keys that several areas read and write. A key that one module or one folder of pages owns is declared there. */

declare module '@/platform/storage' {
  interface StoredValues {
    /** The user has seen the guide pages. */
    isNoFirstLogin: boolean
    /** The version of the privacy prompt that the user agreed to. */
    privacyPrompt: string
    /** Starts the on-device debug console. */
    HFDebugger: boolean
    /** The user's permission codes, as the JSON text of a list. */
    userPermissions: string
  }
}
