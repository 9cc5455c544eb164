/** What the worker demos compute, in the worker and for comparison on the main thread. */

function isPrime(candidate: number): boolean {
  for (let divisor = 2; divisor * divisor <= candidate; divisor++) {
    if (candidate % divisor === 0) return false
  }
  return candidate >= 2
}

const factorial = (n: number): number => n <= 1 ? 1 : n * factorial(n - 1)

export const calculations = {
  calculateSum: (numbers: number[]) => numbers.reduce((sum, number) => sum + number, 0),
  calculateFactorial: factorial,
  generatePrimes: (limit: number) => Array.from({ length: limit + 1 }, (_, i) => i).filter(isPrime),
  sortArray: (numbers: number[]) => [...numbers].sort((a, b) => a - b),
}
export type Calculation = keyof typeof calculations

/** Slow on purpose. */
export function processValue(start: number): number {
  let value = start
  for (let i = 0; i < 1000; i++) value = Math.sqrt(value * value + 0.1)
  return Math.round(value * 100) / 100
}

export interface WorkerRequest { type: string, data: unknown }
export interface WorkerResult { type: 'result', operation: string, result: unknown, originalData: unknown }
export type WorkerAnswer = WorkerResult | { type: 'progress', progress: number } | { type: 'error', error: string }
/** The result of "processBusinessData". */
export interface Processed { time: number, data: number[] }
