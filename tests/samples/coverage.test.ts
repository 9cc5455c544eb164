/*
 * Compares the page table with the files on disk, so that a page without a sample, a file or an
 * entry is named by the failing test.
 */
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { entryPage, pages } from '@/pages'

test('every page has a sample in the pages.spec.ts of its area', () => {
  const sampleFiles = readdirSync('tests').map(area => `tests/${area}/pages.spec.ts`).filter(existsSync)
  const samples = sampleFiles.map(file => readFileSync(file, 'utf8')).join('\n')
  // The entry page only leads on to another, which the journeys through the sign-in cover.
  const built = Object.keys(pages).filter(path => path !== entryPage && existsSync(`src/${path}.vue`))

  // The quote after the path keeps a longer path from counting for a shorter one.
  expect(built.filter(path => !samples.includes(`testPage('${path}'`))).toEqual([])
})

test('the page table and the page files agree, but for the four entries that have no page', () => {
  const files = readdirSync('src/pages', { recursive: true, encoding: 'utf8' })
    .filter(file => file.endsWith('.vue') && !file.includes('/parts/'))
    .map(file => `pages/${file.slice(0, -'.vue'.length)}`)
  const withoutPage = ['chat/chat-private-video', 'chat/chat-group-video', 'create-digital-space/create-digital-space', 'share-test/share-test']

  // A path listed above that gets a file after all would stand here twice and fail.
  expect([...files, ...withoutPage.map(path => `pages/${path}`)].sort()).toEqual(Object.keys(pages).sort())
})
