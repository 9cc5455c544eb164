import type { Page } from '@playwright/test'
import type { Backend } from '../../backend/server'
import { join } from '../../backend/spaces/memberships'
import { findToolMembers } from '../../src/api/memberTool'
import { testPage } from '../samples'
import type { Stage } from '../samples/stage'

type Place = Backend['demo']['spaces']['qiming']
const logOf = ({ space, node }: Place) => ({ query: { spaceId: space.id, opeId: node.id } })
const tap = (name: string) => (phone: Page) => phone.getByRole('button', { name, exact: true }).click()

/** A member as the list hands him to the settings. */
async function listed(callAs: Stage['callAs'], { space, node }: Place, name: string) {
  const governor = await callAs('顾明远')
  const { data } = await governor(findToolMembers, { spaceId: space.id, opeId: node.id, spaceType: space.kind, current: 1, joinTimeSort: null })
  return data.find(({ nickName }) => nickName === name)!
}

testPage('pages/tools/organizations-member-management/home-page', ({ demo }) => ({ space: demo.spaces.shanghai.space.id, shows: '分会秘书长岗位合约' }))
testPage('pages/tools/corporate-member-management/home-page', ({ demo }) => ({ space: demo.spaces.qiming.space.id, shows: '授权人' }))
testPage('pages/tools/project-member-management/home-page', ({ demo }) => ({ space: demo.settings.harbour.space.id, shows: '设为治理人投票中...' }))

testPage('pages/tools/organizations-member-management/settings', async ({ api, demo: { spaces, users }, callAs }) => {
  // A newcomer holds no position, whatever contracts the demo world has signed.
  join(api, { userId: users.lin.id, nodeId: spaces.alliance.node.id })
  return {
    space: spaces.alliance.space.id,
    stored: { organizationMemberInfo: await listed(callAs, spaces.alliance, '林嘉树') },
    shows: '成员暂无组织岗位',
  }
})
testPage('pages/tools/organizations-member-management/settings', 'representative', async ({ demo: { spaces }, callAs }) => ({
  space: spaces.shanghai.space.id,
  stored: { organizationMemberInfo: await listed(callAs, spaces.shanghai, '周雅宁') },
  act: tap('移除成员'),
  shows: '上海分会共建合约',
}))
testPage('pages/tools/corporate-member-management/settings', async ({ demo: { spaces }, callAs }) => ({
  space: spaces.qiming.space.id,
  stored: { enterpriseTeamMemberInfo: await listed(callAs, spaces.qiming, '陈思雨') },
  shows: '共享经济服务岗位',
}))
testPage('pages/tools/project-member-management/settings', async ({ demo: { settings }, callAs }) => ({
  space: settings.harbour.space.id,
  stored: { teamMemberInfo: await listed(callAs, settings.harbour, '林嘉树') },
  shows: '已投:1 / 3',
}))
testPage('pages/tools/project-member-management/settings', 'proposal', async ({ demo: { settings }, callAs }) => ({
  space: settings.harbour.space.id,
  stored: { teamMemberInfo: await listed(callAs, settings.harbour, '周雅宁') },
  act: tap('免去治理人身份'),
  shows: '同意 +1',
}))

testPage('pages/tools/organizations-member-management/change-log', ({ demo }) => ({ ...logOf(demo.spaces.alliance), shows: '免去治理人' }))
testPage('pages/tools/corporate-member-management/change-log', ({ demo }) => ({ ...logOf(demo.spaces.qiming), shows: '创建空间' }))
testPage('pages/tools/project-member-management/change-log', ({ demo }) => ({ ...logOf(demo.spaces.storage), act: tap('筛选'), shows: '成员加入' }))

testPage('pages/tools/unanthenticate-corporate-management/home-page', { shows: '示例成员' })
testPage('pages/tools/unanthenticate-corporate-management/change-log', { shows: '主动加入' })
testPage('pages/tools/unanthenticate-corporate-management/settings', {
  query: { id: 0 },
  async act(phone) {
    await tap('免去治理人身份')(phone)
    await tap('确认并发起投票')(phone)
  },
  shows: '已投:2/4',
})
