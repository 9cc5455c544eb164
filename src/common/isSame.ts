/** Compares ids as texts, because the back end sends the same id now as a number and now as a text. */
export const isSame = (a: unknown, b: unknown): boolean => a != null && String(a) === String(b)
