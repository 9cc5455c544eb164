/** Which page shows the entity. On the project's information page its name and place are fixed. */
export const EntitySource = { APPLICATION: 1, PROJECT: 2 } as const
export type EntitySource = typeof EntitySource[keyof typeof EntitySource]
