/** A long list builds its next rows while it stands still, up to this many screens ahead. */
export const SCREENS_AHEAD = 15

/** A list counts as standing still after this many milliseconds. */
export const PAUSE = 100
