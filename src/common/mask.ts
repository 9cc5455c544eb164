/** Replaces all but the first and last characters of a name or a number by stars. */
export function mask(text: string, keptAtStart: number, keptAtEnd: number): string {
  const characters = [...text]
  return characters.map((character, i) => i < keptAtStart || i >= characters.length - keptAtEnd ? character : '*').join('')
}
