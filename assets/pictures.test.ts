// @vitest-environment happy-dom
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, it } from 'vitest'
import { emoTextList } from '../src/common/emoji.ts'
import { emoji } from './emoji.ts'
import { listPictures } from './pictures.ts'

const root = join(import.meta.dirname, '..')
/**
 * The paths stay relative to the root, so a failure can name the file.
 */
const sources = ['src', 'backend'].flatMap(folder => readdirSync(join(root, folder), { recursive: true, encoding: 'utf8' })
  .filter(file => /\.(vue|ts|css|html)$/.test(file)).map(file => join(folder, file)))

// Names in the code become patterns: "emoji/${i}.gif" turns into "emoji/", anything, ".gif". Dots
// are escaped before the placeholders become ".+", or these would be escaped as well.
it('draws every picture that the app names', () => {
  const drawn = [...listPictures().keys()]
  const missing = [...sources, 'app.json', 'index.html'].flatMap((file) => {
    const names = readFileSync(join(root, file), 'utf8').matchAll(/\bstatic\/((?:[\w@/.-]|\$\{[^}]*\})+)/g)
    return Array.from(names, ([, name]) => name!)
      // What the code fills in later can be anything; a name that ends early is the beginning of one.
      .filter(name => !drawn.some(path => new RegExp(`^${name.replaceAll('.', '\\.').replace(/\$\{[^}]*\}/g, '.+')}${/\.\w+$/.test(name) ? '$' : ''}`).test(path)))
      .map(name => `${file}: /static/${name}`)
  })
  expect(missing).toEqual([])
})

// A picture's file is named by its position, so a swapped pair would show the wrong emoji without
// any error.
it('draws the emoji in the order of their names', () => {
  expect(emoji.map(([name]) => name)).toEqual(emoTextList)
})
