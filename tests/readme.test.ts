import { readdirSync, readFileSync } from 'node:fs'
import { basename, dirname } from 'node:path'
import { expect, test } from 'vitest'
import { areas } from '../backend/areas.ts'

/** The names in the last three cells of each row: pages, calls and answers. */
const rooms = readFileSync('README.md', 'utf8').split('## Words and matters')[1]!.split('\n## ')[0]!.split('\n')
  .filter(line => line.startsWith('|'))
  .map(line => line.split('|').slice(4, 7).map(cell => Array.from(cell.matchAll(/`([^`]+)`/g), ([, name]) => name!)))

const exists = (place: string) => readdirSync(dirname(place)).some(name => new RegExp(`^${basename(place).replace('*', '.*')}$`).test(name))

test('the README names only rooms that exist, and all areas of the back end', () => {
  const places = rooms.flatMap(([pages = [], calls = [], answers = []]) =>
    [...pages.map(name => `src/pages/${name}`), ...calls.map(name => `src/api/${name}.ts`), ...answers.map(name => `backend/${name}`)])
  expect(places.filter(place => !exists(place))).toEqual([])
  expect(Object.keys(areas).filter(area => !places.includes(`backend/${area}`))).toEqual([])
})
