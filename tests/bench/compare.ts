/** What one round has measured, and what its reference took right after it. */
export interface Round { figure: number, reference: number }

export const median = (values: number[]): number => values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)]!
const ms = (value: number) => `${value.toFixed(value < 10 ? 1 : 0)} ms`

/** Measures the two in turns, so that a busy moment of the machine hits both. */
export async function alternate(count: number, figure: () => Promise<number>, reference: () => Promise<number>): Promise<Round[]> {
  const rounds: Round[] = []
  while (rounds.length < count) rounds.push({ figure: await figure(), reference: await reference() })
  return rounds
}

export function printRow(title: string, result: string, goal: string, isReached: boolean): void {
  console.log(`${isReached ? 'ok    ' : 'MISSED'} ${title}\n       ${result}; at most ${goal}`)
}

/** Prints the ratio of the medians. The range of the single rounds' ratios tells how far it can be trusted. */
export function printRatio(title: string, rounds: Round[], limit: number): void {
  const figure = median(rounds.map(round => round.figure))
  const reference = median(rounds.map(round => round.reference))
  const ratios = rounds.map(round => round.figure / round.reference)
  const spread = `${rounds.length} rounds from ${Math.min(...ratios).toFixed(2)} to ${Math.max(...ratios).toFixed(2)}`
  const ratio = figure / reference
  printRow(title, `${ms(figure)} against ${ms(reference)}: ${ratio.toFixed(2)} times (${spread})`, `${limit} times`, ratio <= limit)
}
