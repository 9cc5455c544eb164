import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { entryPage, pages } from '@/pages'

test('every page has a sample in the pages.spec.ts of its area', () => {
  const sampleFiles = readdirSync('tests').map(area => `tests/${area}/pages.spec.ts`).filter(existsSync)
  const samples = sampleFiles.map(file => readFileSync(file, 'utf8')).join('\n')
  // The entry page only leads on to another, which the journeys through the sign-in cover.
  const built = Object.keys(pages).filter(path => path !== entryPage && existsSync(`src/${path}.vue`))

  expect(built.filter(path => !samples.includes(`testPage('${path}'`))).toEqual([])
})
