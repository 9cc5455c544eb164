interface ImportMetaEnv {
  /** The version from app.json. It is injected at build time, so that the first page need not load that file. */
  readonly VERSION: string
  readonly VITE_BASE_URL?: string
  readonly VITE_WS_URL?: string
  readonly VITE_H5_URL?: string
  readonly VITE_PC_URI?: string
  readonly VITE_IOS_DOWNLOAD_URL?: string
  readonly VITE_ANDROID_DOWNLOAD_URL?: string
  readonly VITE_OPERATOR_NAME?: string
  readonly VITE_ENT_AUTH_LETTER_TEMPLATE_URL?: string
  readonly VITE_WX_AUTH_LETTER_TEMPLATE_URL?: string
  readonly VITE_DEFAULT_SERVED_INDUSTRY_ID?: string
  readonly VITE_SHARE_LOGO_URL?: string
  readonly VITE_PAY_MINI_PROGRAM_ID?: string
  readonly VITE_PAY_MINI_PROGRAM_EDITION?: string
}
