/*
 * Takes `leavePage` through both of its branches on one page stack, first with a page below and
 * then without.
 */
import { expect, test, vi } from 'vitest'
import { openPage, pageStack, relaunch, startNavigation } from '@/platform/navigation'
import { leavePage } from './leavePage'

test('the way out of a page that a link opened is the home page', async () => {
  const load = async () => ({ default: {} })
  startNavigation({ 'pages/home/index': load, 'pages/no-content/no-content': load, 'pages/no-internet/no-internet': load })
  await relaunch('pages/no-content/no-content')
  await openPage('pages/no-internet/no-internet')
  leavePage()
  expect(pageStack.map(page => page.path)).toEqual(['pages/no-content/no-content'])
  leavePage()
  // `leavePage` returns no promise, so the test polls until the home page has replaced the stack.
  await vi.waitFor(() => expect(pageStack.map(page => page.path)).toEqual(['pages/home/index']))
})
