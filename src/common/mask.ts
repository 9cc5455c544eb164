/** Replaces all but the first and last characters of a name or a number by stars. */
export function mask(text: string, keptAtStart: number, keptAtEnd: number): string {
  const characters = [...text]
  return characters.map((character, i) => i < keptAtStart || i >= characters.length - keptAtEnd ? character : '*').join('')
}

/** Every place masks a name in this way, since two masks of one name would give it away. */
export const maskName = (name: string): string => mask(name, 1, 0) + (name.length === 1 ? '*' : '')

/** A phone number or the number of a certificate. */
export const maskNumber = (number: string): string => mask(number, 3, 4)
