/** The colour in which a state shows, as a tag or as a text. */
export type Tone = 'plain' | 'brand' | 'success' | 'warning' | 'danger'
