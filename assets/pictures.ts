import { createHash, randomUUID } from 'node:crypto'
import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { Resvg } from '@resvg/resvg-js'
import gifenc from 'gifenc'
import type { Plugin } from 'vite'
import { emoji, type Frame } from './emoji.ts'
import { icons } from './icons.ts'

const art = join(import.meta.dirname, 'art')
const cache = join(import.meta.dirname, '../.cache')
export const publicDir = join(cache, 'public')

/** Pixels for each px of a drawing: as fine as a phone's screen shows. */
const zoom = 3
const render = (svg: string) => new Resvg(svg, { fitTo: { mode: 'zoom', value: zoom }, font: { loadSystemFonts: false } }).render()

/** What the build draws: the path of each picture under /static, and the drawings of its frames. */
export function listPictures(): Map<string, Frame[]> {
  const drawings = readdirSync(art, { recursive: true, encoding: 'utf8' }).filter(file => file.endsWith('.svg'))
  return new Map<string, Frame[]>([
    ...drawings.map((file): [string, Frame[]] => [file.replaceAll('\\', '/').replace(/svg$/, 'png'), [{ svg: readFileSync(join(art, file), 'utf8') }]]),
    ...Object.entries(icons).map(([path, svg]): [string, Frame[]] => [`${path}.png`, [{ svg }]]),
    ...emoji.map(([, frames], i): [string, Frame[]] => [`emoji/${i}.gif`, frames]),
  ])
}

function makeGif(frames: Frame[]): Uint8Array {
  const images = frames.map(({ svg }) => render(svg))
  const { width, height } = images[0]!
  const pixels = new Uint8ClampedArray(images.length * width * height * 4)
  images.forEach((image, i) => pixels.set(image.pixels, i * width * height * 4))
  // A pixel of a GIF is there or not: what an edge covers by half keeps its colour and loses its transparency.
  for (let i = 0; i < pixels.length; i += 4) {
    const alpha = pixels[i + 3]!
    const scale = alpha < 128 ? 0 : 255 / alpha
    for (let channel = 0; channel < 4; channel++) pixels[i + channel]! *= scale
  }
  const palette = gifenc.quantize(pixels, 32, { format: 'rgba4444', oneBitAlpha: true })
  const transparentIndex = palette.findIndex(([, , , alpha]) => alpha === 0)
  const gif = gifenc.GIFEncoder()
  frames.forEach(({ delay }, i) => {
    const frame = pixels.slice(i * width * height * 4, (i + 1) * width * height * 4)
    const colours = { palette: i ? undefined : palette, transparent: true, transparentIndex }
    gif.writeFrame(gifenc.applyPalette(frame, palette, 'rgba4444'), width, height, { ...colours, delay, dispose: 2, repeat: 4 })
  })
  gif.finish()
  return gif.bytes()
}

/** Several builds may run at once, so a file is never seen half written. */
function writeWhole(file: string, content: string | Uint8Array): void {
  const draft = join(cache, randomUUID())
  mkdirSync(dirname(file), { recursive: true })
  writeFileSync(draft, content)
  renameSync(draft, file)
}

/** Draws the pictures whose drawing, or the way of drawing, has changed since the last time. */
export function drawPictures(): void {
  const listFile = join(cache, 'pictures.json')
  const drawn: Record<string, string> = existsSync(listFile) ? JSON.parse(readFileSync(listFile, 'utf8')) : {}
  const program = readFileSync(import.meta.filename, 'utf8')
  let changed = false
  for (const [path, frames] of listPictures()) {
    const file = join(publicDir, 'static', path)
    const state = createHash('sha1').update(program + JSON.stringify(frames)).digest('hex')
    if (drawn[path] === state && existsSync(file)) continue
    try {
      writeWhole(file, path.endsWith('.gif') ? makeGif(frames) : render(frames[0]!.svg).asPng())
    }
    catch (error) {
      throw new Error(`Can't draw ${path}: ${error}`, { cause: error })
    }
    drawn[path] = state
    changed = true
  }
  if (changed) writeWhole(listFile, JSON.stringify(drawn))
}

export const pictures = (): Plugin => ({
  name: 'pictures',
  config: () => ({ publicDir }),
  configResolved: drawPictures,
  configureServer({ watcher, config }) {
    watcher.on('all', (_, file) => {
      if (!file.startsWith(art)) return
      try { drawPictures() }
      // The drawing may still be on its way to the disk; its next change draws it.
      catch (error) { config.logger.warn(String(error)) }
    })
  },
})
