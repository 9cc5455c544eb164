/** Where a space's card was opened from: the `isFrom` of its query. A scan to join counts as a link. */
export const CardOrigin = { SCAN: 0, OWN_SPACE: 1, LINK: 'h5' } as const
export type CardOrigin = typeof CardOrigin[keyof typeof CardOrigin]
