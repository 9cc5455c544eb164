import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { Resvg } from '@resvg/resvg-js'
import type { Plugin } from 'vite'

const art = fileURLToPath(new URL('art', import.meta.url))
export const publicDir = fileURLToPath(new URL('../.cache/public', import.meta.url))

/** Draws every picture that the app names under /static: one PNG for each drawing of the same path. */
export function drawPictures(): void {
  for (const file of readdirSync(art, { recursive: true, encoding: 'utf8' }).filter(name => name.endsWith('.svg'))) {
    const target = join(publicDir, 'static', file.replace(/\.svg$/, '.png'))
    mkdirSync(dirname(target), { recursive: true })
    const svg = readFileSync(join(art, file), 'utf8')
    writeFileSync(target, new Resvg(svg, { fitTo: { mode: 'zoom', value: 2 }, font: { loadSystemFonts: /<text/.test(svg) } }).render().asPng())
  }
}

export const pictures = (): Plugin => ({
  name: 'pictures',
  config: () => ({ publicDir }),
  configResolved: drawPictures,
})
