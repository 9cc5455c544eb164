/**
 * Gives the home tabs fixed numbers, typed as literals.
 */
export const HomeTab = { INDUSTRIES: 1, SPACES: 2 } as const
