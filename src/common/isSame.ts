/** Whether two ids are the same: the back end gives one as a number here and as a text there. */
export const isSame = (a: unknown, b: unknown): boolean => a != null && String(a) === String(b)
