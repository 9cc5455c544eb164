/** The colours of a DID's tag, for the prop `spaceType` of `<kz-did>`. These are not the codes of `SpaceType`. */
export const DidLook = { ENTERPRISE: 1, ORGANISATION: 2, PROJECT: 3, PERSON: 4, BLACK: 5, WHITE: 6 } as const
