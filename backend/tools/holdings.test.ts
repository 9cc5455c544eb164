/*
 * Checks who holds which tools, both directly through the holdings functions and through calls as
 * the app sends them. All tests use one started back end with its demo people and spaces. The last
 * test changes a membership in a space that the others don't use.
 */
import { afterAll, expect, test } from 'vitest'
import { getFinanceAuth } from '@/api/finance'
import { getSpaceContent, Role } from '@/api/space'
import { FinanceRight, getHeldTools, LockStatus, OccupantType, ToolCode } from '@/api/tool'
import { startServer } from '../server.ts'
import { join, setRole } from '../spaces/memberships.ts'
import { callAs } from '../testing.ts'
import { holdersOf, holdingsOf, mustHold } from './holdings.ts'

/**
 * Started at the top level and not in a hook, because the table below reads users and spaces while
 * the tests are still being collected.
 */
const backend = await startServer({ port: 0 })
afterAll(backend.close)
const { api, demo: { spaces, users } } = backend

// The full counts are the lengths of the catalogue's lists: 7 for an enterprise, 11 for an
// organisation and 8 for a project.
test.each([
  ['the governor of an enterprise holds all its tools', users.gu, spaces.qiming.node, 7],
  ['so does the governor of a top organisation', users.gu, spaces.alliance.node, 11],
  ['and of a work unit', users.zhou, spaces.units.grid, 8],
  ['but not at the root of its project', users.zhou, spaces.storage.node, 0],
  ['a lower organisation has none before it has signed', users.wang, spaces.testing.node, 0],
  ['a plain member has none', users.wang, spaces.alliance.node, 0],
  ['nor has an outsider', users.zhao, spaces.qiming.node, 0],
])('%s', (_, user, node, count) => {
  expect(holdingsOf(api, user.id, node.id)).toHaveLength(count)
})

test('a signed position contract grants its tools and no others', () => {
  const { node } = spaces.qiming
  // Zhou is no governor here, so both the tool and the single right within it must come from the
  // contract.
  expect(() => mustHold(api, users.zhou, node.id, ToolCode.ENTERPRISE_FINANCE_MGMT, FinanceRight.EXAMINE)).not.toThrow()
  expect(() => mustHold(api, users.zhou, node.id, ToolCode.ENTERPRISE_ACCOUNT_MGMT)).toThrow('您暂无账户管理工具使用权限')
})

test('only the tool that creates lets a member create on the home', async () => {
  const { space } = spaces.qiming
  const mayCreate = async (name: string) => (await (await callAs(backend, name))(getSpaceContent, { spaceId: space.id })).toolOccupantBoo
  // Gu governs this enterprise. Zhou does hold tools in it, which shows that holding just any tool
  // isn't enough.
  expect([await mayCreate('顾明远'), await mayCreate('周雅宁')]).toEqual([true, false])
})

test('an enterprise that is not authenticated can use only its member tool', async () => {
  const { space, node } = spaces.unauthenticated
  const gu = await callAs(backend, '顾明远')
  const tools = await gu(getHeldTools, { occupantType: OccupantType.USER, opeId: node.id, opeType: space.kind })
  // The expected array has one entry, so a second unlocked tool would fail the test too.
  expect(tools!.filter(tool => tool.lockStatus !== LockStatus.LOCKED)).toMatchObject([{ toolCode: ToolCode.ENTERPRISE_SPACE_MEMBER_MGMT }])
  // A locked tool is still among the governor's holdings, but holds passes over it.
  expect(() => mustHold(api, users.gu, node.id, ToolCode.ENTERPRISE_FINANCE_MGMT)).toThrow('您暂无财务管理工具使用权限')
})

test('finance rights come and go with the role, and naming somebody else gives none', async () => {
  const { space, node } = spaces.hengyue
  const zhao = await callAs(backend, '赵一航')
  // The caller is Zhao while the input names Wang. The flags follow Zhao's role below, so the
  // person named has no influence.
  const flags = async () => Object.values(await zhao(getFinanceAuth, { spaceId: space.id, occupantId: users.wang.id }))

  const member = join(api, { userId: users.zhao.id, nodeId: node.id, role: Role.MANAGER })
  expect(await flags()).toEqual([1, 1, 1, 1, 1, 1])
  expect(holdersOf(api, node.id, ToolCode.ENTERPRISE_FINANCE_MGMT, FinanceRight.EXAMINE)).toContain(users.zhao.id)
  // No grant has to be taken back here. Holdings are worked out anew from the role at each
  // question, so the flags fall at once.
  setRole(api, member, Role.USER)
  expect(await flags()).toEqual([0, 0, 0, 0, 0, 0])
})
