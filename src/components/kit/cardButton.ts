/** A button of `card-buttons`. One of the type `done` is an answer that was given, and can't be tapped. */
export interface CardButton<Act = unknown> { text: string, type?: 'info' | 'done', act?: Act }
