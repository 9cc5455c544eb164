/*
 * Checks where the user ends up when a page's record turns out to be gone. Each case builds a
 * fresh page stack, lets a load resolve to null through `orNoContent`, and compares the paths that
 * remain on the stack.
 */
import { expect, test } from 'vitest'
import { openPage, pageStack, relaunch, startNavigation } from '@/platform/navigation'
import { orNoContent } from './orNoContent'

const load = async () => ({ default: {} })

test.each([
  ['gives way to the page that says so', false, ['pages/leilan/no-content/no-content']],
  ['leaves alone the page to which the user has gone on', true, ['pages/leilan/index', 'pages/leilan/my/my-circle']],
])('a page whose record is gone %s', async (_, goesOn, expected) => {
  startNavigation({ 'pages/leilan/index': load, 'pages/leilan/my/my-circle': load, 'pages/leilan/no-content/no-content': load })
  await relaunch('pages/leilan/index')
  const goOn = async () => { if (goesOn) await openPage('pages/leilan/my/my-circle', { userId: 1 }) }
  // `goOn()` runs before `orNoContent` notes the top page, so the second case needs `openPage` to
  // change the stack only later, while the load is pending.
  await orNoContent(goOn().then(() => null))
  expect(pageStack.map(({ path }) => path)).toEqual(expected)
})
