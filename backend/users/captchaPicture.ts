import { randomInt } from 'node:crypto'

/** The digits 0 to 9 as strokes in a box of 16 by 28, so that the picture holds no text to copy. */
const strokes = [
  'M8 0C-3 0-3 28 8 28S19 0 8 0',
  'M4 4 8 0V28M2 28H14',
  'M1 7C1-3 17-2 14 10L1 28H16',
  'M1 3C16-6 20 13 6 13 22 13 17 35 0 25',
  'M12 28V0L0 20H17',
  'M15 0H3L2 13C21 4 20 36 0 25',
  'M13 0C-4 6-2 28 8 28S19 6 1 16',
  'M0 0H16L5 28',
  'M8 13C-3 8 1 0 8 0S19 8 8 13-1 28 8 28 20 18 8 13',
  'M3 28C20 22 18 0 8 0S-3 22 15 12',
]

/** A picture of the digits, each turned and shifted a little, as a data address. */
export function drawCaptcha(digits: string): string {
  const shapes = [...digits].map((digit, i) =>
    `<path d="${strokes[Number(digit)]}" transform="translate(${14 + i * 26} ${randomInt(6, 15)}) rotate(${randomInt(-18, 19)} 8 14)"/>`)
  const wave = `<path stroke-width="1" d="M0 ${randomInt(8, 40)}Q40 ${randomInt(0, 48)} 60 24T120 ${randomInt(8, 40)}"/>`
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 120 48" fill="none" stroke="#3f64da" stroke-width="2.5"
    stroke-linecap="round" stroke-linejoin="round">${shapes.join('')}${wave}</svg>`
  return `data:image/svg+xml,${encodeURIComponent(svg)}`
}
