/** Whether a search for the word finds the text. A phone's keyboard begins words with a capital letter and ends them with a blank. */
export const isFound = (text: string | null | undefined, word: string): boolean => (text ?? '').toLowerCase().includes(word.trim().toLowerCase())
