/*
 * Checks who is kept from a tool and that the route tables cover every tool code.
 */
import { expect, test } from 'vitest'
import { Role, SpaceState, SpaceType } from '@/api/space'
import { LockStatus, ToolCode } from '@/api/tool'
import { findToolLink, findToolObstacle } from './toolRoutes'

const { ENTERPRISE, ORGANISATION, PROJECT } = SpaceType
const { LOCKED, OPEN } = LockStatus

// A normal enterprise passes even with a locked tool. Otherwise the lock is judged before the
// role, so a manager also gets 'upgrade'. A missing state counts as not normal, and an
// organisation is never held up.
test.each([
  [ENTERPRISE, SpaceState.NORMAL, Role.USER, LOCKED, undefined],
  [ENTERPRISE, SpaceState.UNAUTHENTICATED, Role.MANAGER, LOCKED, 'upgrade'],
  [ENTERPRISE, SpaceState.UNDER_REVIEW, Role.MANAGER, OPEN, undefined],
  [ENTERPRISE, SpaceState.REJECTED, Role.USER, OPEN, 'noPermission'],
  [ENTERPRISE, undefined, undefined, LOCKED, 'upgrade'],
  [ORGANISATION, SpaceState.UNSIGNED, Role.USER, LOCKED, undefined],
])('kind %s in state %s, role %s, lock %s: %s', (spaceType, spaceState, roleKey, lockStatus, obstacle) => {
  expect(findToolObstacle({ lockStatus }, { spaceType, spaceState, roleKey })).toBe(obstacle)
})

test('every tool has a page in exactly one kind of space, and two take a query', () => {
  // Passing `code` as the message makes a failure name the tool that has no page or several.
  for (const code of Object.values(ToolCode)) expect([ENTERPRISE, ORGANISATION, PROJECT].filter(kind => findToolLink(code, kind)), code).toHaveLength(1)
  expect(findToolLink(ToolCode.ORG_ECONOMIC_MANAGE, ORGANISATION, 12)).toMatch(/economyManageList\?industryId=12$/)
  expect(findToolLink(ToolCode.PROJECT_ECONOMIC_APPLICATION, PROJECT)).toMatch(/become-economy\?source=1$/)
})
