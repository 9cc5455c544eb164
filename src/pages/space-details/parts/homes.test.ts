/*
 * Checks the rules of the three homes as a whole: who sees, may open or is refused each entry,
 * where tasks lead, and which filters the contract groups send. Network and navigation are
 * replaced, so requests end up in `sent` and page openings in a mock. `toHome` builds the home of
 * one person and `meet` condenses the outcomes into characters, which are compared with the tables
 * below. `beforeEach` clears both records, because several tests look at everything that was
 * recorded.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { SpaceContent, SpaceType } from '@/api/space'
import '@/common/request'
import { openPage, pageLink } from '@/platform/navigation'
import { enterpriseContracts, organisationContracts, projectContracts } from './contractGroups'
import { authentication, enterprise } from './enterprise'
import { findRefusal, getStanding, type Entry, type Home, type HomeRules } from './home'
import { middleEllipsis } from './middleEllipsis'
import { creation, organisation } from './organisation'
import { project, signing } from './project'

const sent: unknown[] = []
// Vitest lifts this call above the imports. `sent` may still be used in it, because it is read
// only when a request is made.
vi.mock('@/platform/network', () => ({
  getNetworkType: () => 'wifi',
  async sendRequest({ data }: { data: unknown }) {
    sent.push(data)
    return { code: 1000, data: [{ id: 1, joined: 'Y' }, { id: 2, joined: 'N' }] }
  },
}))
// Only `openPage` is replaced. `pageLink` stays real, since a later test uses it to build the link
// from the recorded arguments.
vi.mock('@/platform/navigation', async original => ({ ...await original<object>(), openPage: vi.fn() }))

beforeEach(() => {
  // Emptied in place, because the mocked `sendRequest` holds on to this very array.
  sent.length = 0
  vi.clearAllMocks()
})

const open = '✓'
const hidden = '-'
/**
 * Maps the beginning of a refusal, with its commas removed, to one character. Two beginnings share
 * 治, as the homes word the demand for a governor differently.
 */
const refusals: Record<string, string> = {
  您正在签约: '签',
  抱歉该操作仅向项目部的治理人开放: '治',
  抱歉您暂未获得: '具',
  产业根组织: '根',
  您非空间正式成员: '外',
  岗位签约中: '岗',
  抱歉您不是空间内治理人: '治',
  抱歉您的企业或机构空间暂未认证: '认',
  提示: '名',
}

const toHome = (kind: SpaceType, fields: Partial<SpaceContent>): Home => {
  const space: SpaceContent = { id: 7, opeId: 71, rootOpeId: 70, spaceType: kind, spaceState: 0, isInternal: 0, industryIdSet: [5], ...fields }
  return { space, ...getStanding(kind, space) }
}

/** The outcome of tapping an entry, as one character for each person. */
function meet(entry: Entry, homes: Home[]): string {
  // Visibility comes before the checks, so a hidden entry gives "-" even if a check would stop the
  // user too.
  return homes.map((home) => {
    if (entry.isShown?.(home) === false) return hidden
    const refusal = findRefusal(entry, home)
    const text = (refusal?.toast ?? refusal?.dialog?.title ?? '').replaceAll('，', '')
    // A text that matches no beginning gives undefined, which `join` turns into nothing. The row
    // is then one character short and the comparison fails.
    return refusal ? refusals[Object.keys(refusals).find(start => text.startsWith(start))!] : open
  }).join('')
}

/** A governor, a member, a temporary member, a natural person and, in a project, the governor of only a work unit. */
const people: Partial<SpaceContent>[] = [
  { roleKey: 'MANAGER', rootRoleKey: 'MANAGER' },
  { roleKey: 'USER', rootRoleKey: 'USER' },
  { roleKey: 'TEMPORARY_MANAGER', rootRoleKey: 'TEMPORARY_MANAGER' },
  { roleKey: 'USER', rootRoleKey: 'USER', isInternal: 1 },
]
/**
 * A project takes the governor from `rootRoleKey`, so MANAGER in `roleKey` alone isn't enough: the
 * fifth character for 空间图片 is 治.
 */
const unitGovernor: Partial<SpaceContent> = { roleKey: 'MANAGER', rootRoleKey: '' }

// Each character stands for one person, in the order of `people`. For 空间图片 in an enterprise,
// "✓治岗外" means that the governor may open it, the member is no governor, the temporary member is
// still signing, and the natural person is no formal member.
test.each<[string, HomeRules, Entry[], Partial<SpaceContent>[], string]>([
  ['an organisation', organisation, [creation], people, `
    空间名片 ✓✓签✓  空间图片 ✓治签治
    空间规则 ✓✓✓✓  组织架构 ✓✓签✓  治理人 ✓治签治  空间频道 ✓✓签✓  组织信息 ✓✓✓✓
    任务 ✓✓-✓  延期 ✓✓-✓  待投票 ✓✓-✓  待验收 ✓✓-✓
    任务 ✓✓签✓  目标 ✓✓✓✓  工具 ✓✓签✓  议事 ✓✓签✓  创建下级组织 ✓具签具`],
  ['a project', project, [signing, project.nameCard!], [...people, unitGovernor], `
    空间名片 ✓✓签✓✓  空间图片 ✓治签治治
    空间规则 ✓✓✓✓✓  项目架构 ✓✓签✓✓  空间共治 ✓✓签✓✓  治理人 ✓治签治治  空间频道 ✓✓签✓✓  项目信息 ✓✓✓✓✓
    任务 ✓✓-✓✓  延期 ✓✓-✓✓  待投票 ✓✓-✓✓  待验收 ✓✓-✓✓
    任务 ✓✓签✓✓  工具 ✓✓签✓✓  议事 ✓✓签✓✓  工作组 ✓✓签✓✓  签约建组 ✓✓签✓✓  项目名片 ✓✓签✓✓`],
  ['an enterprise', enterprise, [], people, `
    空间名片 ✓✓--  空间图片 ✓治岗外
    空间规则 ✓✓✓✓  关联产业 ✓✓岗外  治理人 ✓治岗外  空间频道 ✓✓岗外  企业信息 ✓✓岗外  空间信息 ----
    待审批 ✓✓--  待投票 ✓✓岗外  待评分 ✓✓--
    工具 ✓✓岗外  议事 ✓✓岗外  企业岗位 ✓✓✓外  组织岗位 ✓✓岗✓`],
  ['an enterprise without authentication', enterprise, [authentication], people.map(person => ({ ...person, spaceState: 30 })), `
    空间名片 ✓✓--  空间图片 ✓治岗外
    空间规则 ✓✓✓✓  关联产业 ✓✓岗外  治理人 ✓治岗外  空间频道 ✓✓岗外  企业信息 ----  空间信息 ✓✓岗外
    待审批 ✓✓--  待投票 ✓✓岗外  待评分 ----
    工具 ✓✓岗外  议事 认认岗认  企业岗位 认认认认  组织岗位 认认岗认  升级认证 名治治治`],
])('who meets what in %s', (_, rules, more, standings, expected) => {
  const homes = standings.map(fields => toHome(rules.spaceType, fields))
  // The tables follow this order: share, cover, entries, to-dos, tools, and then the entries that
  // are tested in addition.
  const entries = [rules.share, rules.cover, ...rules.entries, ...rules.todos, ...rules.tools, ...more]
  // Outcomes are separated by two or more blanks or a line break, and a single blank parts a name
  // from its characters. One blank too few in a table would merge two entries.
  expect(entries.map(entry => `${entry.name} ${meet(entry, homes)}`)).toEqual(expected.trim().split(/\s{2,}/))
})

const tasks = organisation.tools[0]!

test('the root of an industry has no tasks', () => {
  // `opeId` 70 equals the default `rootOpeId`, which makes this organisation the root; even its
  // governor is refused.
  expect(meet(tasks, [toHome(0, { roleKey: 'MANAGER', opeId: 70 })])).toBe('根')
})

// `isSignSucessed` is 1 only for SIGNED_SUCCESS, and `isReEdit` is 1 only for EDITING with a
// signed contract; otherwise they are 2.
test.each([
  ['SIGNED_SUCCESS', 'Y', 'isSignSucessed=1&isFromOrg=1&isReEdit=2'],
  ['REDIT_CONFIRMING', 'Y', 'isSignSucessed=2&isFromOrg=1&isReEdit=2'],
  ['EDITING', 'Y', 'isSignSucessed=2&isFromOrg=1&isReEdit=1'],
  ['EDITING', 'N', 'isSignSucessed=2&isFromOrg=1&isReEdit=2'],
] as const)('tasks of a superior contract in %s, signed %s', (sts, signedFlag, flags) => {
  tasks.open({ ...toHome(0, {}), superiorContract: { id: 9, sts, signedFlag } })
  const link = vi.mocked(openPage).mock.lastCall!
  expect(pageLink(...link)).toContain(flags)
})

test('what has no target opens nothing', () => {
  // Undefined stands for a contract that has not loaded, null for none at all; neither may open a
  // page.
  for (const superiorContract of [undefined, null]) tasks.open({ ...toHome(0, {}), superiorContract })
  for (const { entries, todos } of [organisation, project, enterprise]) {
    // `open` is called directly, past visibility and checks, so it must cope by itself with a
    // missing channel or missing to-dos.
    entries.find(({ name }) => name === '治理人')!.open(toHome(0, {}))
    todos[0]!.open(toHome(0, {}))
  }
  expect(openPage).not.toHaveBeenCalled()
})

/**
 * The order counts, as arrays are compared element by element: `SIGN_CONFIRMING` is appended last
 * in `signingSteps`.
 */
const steps = ['EDITING', 'CONFIRMING', 'PRE_SIGN', 'START_SIGN', 'SIGNING', 'SIGN_CONFIRMING']
const ofOrganisation = { sourceId: 70, myselfFlag: 'Y', isHasModule: 'Y' }
const ofIndustry = { contType: 'CONT_INDUSTRY', unionPartyEntIds: [71], myselfFlag: 'Y' }
test.each([
  [projectContracts[0]!, 'EDITING', { contType: 'CONT_PRO', sourceId: 71, myselfFlag: 'Y', stageSts: 'EDITING' }],
  [organisationContracts[0]!, 'OVERDUE', { ...ofOrganisation, contType: 'CONT_ORG', partyaId: 71, stageSts: 'OVERDUE' }],
  [organisationContracts[1]!, '', { ...ofOrganisation, contType: 'CONT_ORG', partybId: 71, stageSts: '' }],
  [organisationContracts[2]!, '', { ...ofOrganisation, contType: 'CONT_ORG_JOB', partyaId: 71, stageSts: '' }],
  [enterpriseContracts[0]!, 'COMPLETE', { contType: 'CONT_PRO', unionPartyEntIds: [71], myselfFlag: 'Y', stageSts: 'COMPLETE' }],
  [enterpriseContracts[1]!, '', ofIndustry],
  [enterpriseContracts[1]!, 'EDITING', { ...ofIndustry, stsList: steps, signedFlag: 'N' }],
  [enterpriseContracts[1]!, 'EXECUTION', { ...ofIndustry, stsList: ['SIGNED_SUCCESS', 'REDIT_CONFIRMING'] }],
  [enterpriseContracts[1]!, 'RE_EDIT', { ...ofIndustry, stsList: steps, signedFlag: 'Y' }],
] as const)('$0.name in stage "$1"', async ({ find }, stageSts, filter) => {
  // A space of kind 0 serves all groups, because their searches read only `opeId` and `rootOpeId`.
  // Both rows must come back, whether `joined` is Y or N.
  expect(await find(toHome(0, {}).space, { stageSts, myselfFlag: 'Y' })).toMatchObject([{ joined: 'Y' }, { joined: 'N' }])
  // Exactly one request is expected, with no further conditions: for industry contracts without a
  // stage, neither `stsList` nor `signedFlag` may have a value.
  expect(sent).toEqual([filter])
})

test.each([
  ['一二三四五六七八九', '一二三四五六七八九'],
  ['一二三四五六七八九十', '一二三四…八九十'],
  [undefined, ''],
])('the name %s in a narrow bar', (name, expected) => {
  // Fixes the window's width for the calculation. Nine characters then still fit, while ten are
  // cut to the first four and the last three; a missing name gives an empty text.
  vi.stubGlobal('innerWidth', 375)
  expect(middleEllipsis(name, { remainWidthRpx: 166 })).toBe(expected)
})
