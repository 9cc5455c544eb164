/*
 * Checks the layers of the back end: the order of keys in areas is the rule, and each area may
 * import from core and the areas before it.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { areas } from './areas.ts'

const order = Object.keys(areas)

test.each(['core', ...order])('%s builds only on what stands above it', (area) => {
  const above = area === 'core' ? [] : ['core', ...order.slice(0, order.indexOf(area))]
  const folder = join(import.meta.dirname, area)
  // Tests play the whole back end.
  const files = readdirSync(folder).filter(file => file.endsWith('.ts') && !file.includes('test'))
  // Finds '../core/...', but not '../../', so files above the areas aren't checked.
  const used = files.flatMap(file => [...readFileSync(join(folder, file), 'utf8').matchAll(/from '\.\.\/(\w+)/g)].map(([, name]) => `${file} uses ${name}`))
  expect(used.filter(entry => !above.includes(entry.split(' ').at(-1)!))).toEqual([])
})
