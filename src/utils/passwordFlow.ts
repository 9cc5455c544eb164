/** The `type` in the query of the two password pages. */
export const PasswordFlow = { SET: 1, CHANGE: 2 } as const
export type PasswordFlow = typeof PasswordFlow[keyof typeof PasswordFlow]
