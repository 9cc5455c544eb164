/** Saves the name that is being typed. On an iPhone a tap on a button leaves the focus in the field, so every change of the list begins with this. */
export const endTyping = (): void => (document.activeElement as HTMLElement | null)?.blur()
