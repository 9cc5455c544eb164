/*
 * Checks that the current space follows the page stack and that a work unit follows its project.
 * Each test starts on a chat page opened in the project, then switches to the enterprise.
 */
import { beforeEach, expect, test } from 'vitest'
import type { WorkUnit } from '@/api/space'
import type { PagePath } from '@/pages'
import { createPageRecord, goBack, pageStack, topPage } from '@/platform/navigation'
import { getCurrentSpace, getWorkUnit, setCurrentSpace, setWorkUnit } from './currentSpace'

const open = (path: PagePath) => pageStack.push(createPageRecord(path, {}, {}))
const [project, enterprise] = [{ id: 1 }, { id: 2 }]

beforeEach(() => {
  pageStack.length = 0
  open('pages/home/index')
  setCurrentSpace(project)
  open('pages/space-details/space-details')
  open('pages/chat/chat-box')
})

test.each([1, 2])('the page %i below a page of another space is shown with its own space', (steps) => {
  setCurrentSpace(enterprise)
  open('pages/pay/payment-slip/payment-slip')
  open('pages/pay/cashier')
  goBack()
  expect(getCurrentSpace()).toEqual(enterprise)

  let shownWith = {}
  // Reading inside the hook proves that the space is back before the page shows. With one step,
  // index -2 is the chat.
  pageStack.at(-1 - steps)!.hooks.show.add(() => { shownWith = getCurrentSpace() })
  goBack(steps)
  expect(shownWith).toEqual(project)
})

test('a page that has switched for itself keeps the new space until it is left', () => {
  // Without the page argument, the chat itself would return to the project at the first `goBack`.
  setCurrentSpace(enterprise, topPage())
  open('pages/group/channel-member')
  goBack()
  expect(getCurrentSpace()).toEqual(enterprise)
  goBack()
  expect(getCurrentSpace()).toEqual(project)
})

test('a work unit counts only in its own project', () => {
  setWorkUnit({ id: 5, spaceId: 1 } as WorkUnit)
  setCurrentSpace(enterprise)
  expect(getWorkUnit()).toEqual({})
  // The switch only hid the stored unit, whose `spaceId` 1 matches again.
  setCurrentSpace(project)
  expect(getWorkUnit().id).toBe(5)
})
