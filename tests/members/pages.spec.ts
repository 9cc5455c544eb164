import type { Page } from '@playwright/test'
import type { Backend } from '../../backend/server'
import { join } from '../../backend/spaces/memberships'
import { Spaces } from '../../backend/spaces/spaces'
import { testPage } from '../samples'

type Place = Backend['demo']['spaces']['qiming']
const logOf = ({ space, node }: Place) => ({ query: { spaceId: space.id, opeId: node.id } })
const tap = (name: string) => (phone: Page) => phone.getByRole('button', { name, exact: true }).click()

const settingsOf = ({ api }: Backend, { space, node }: Place, { id: userId }: { id: number }) =>
  ({ space: space.id, query: { id: new Spaces(api).memberAt(userId, node.id)!.id } })

testPage('pages/tools/organizations-member-management/home-page', ({ demo }) => ({ space: demo.spaces.shanghai.space.id, shows: '分会秘书长岗位合约' }))
testPage('pages/tools/corporate-member-management/home-page', ({ demo }) => ({ space: demo.spaces.qiming.space.id, shows: '授权人' }))
testPage('pages/tools/project-member-management/home-page', ({ demo }) => ({ space: demo.settings.harbour.space.id, shows: '设为治理人投票中...' }))

testPage('pages/tools/organizations-member-management/settings', (backend) => {
  const { users, spaces: { alliance } } = backend.demo
  // A newcomer holds no position, whatever contracts the demo world has signed.
  join(backend.api, { userId: users.lin.id, nodeId: alliance.node.id })
  return { ...settingsOf(backend, alliance, users.lin), shows: '成员暂无组织岗位' }
})
testPage('pages/tools/organizations-member-management/settings', 'representative', backend =>
  ({ ...settingsOf(backend, backend.demo.spaces.shanghai, backend.demo.users.zhou), act: tap('移除成员'), shows: '上海分会共建合约' }))
testPage('pages/tools/corporate-member-management/settings', backend =>
  ({ ...settingsOf(backend, backend.demo.spaces.qiming, backend.demo.users.chen), shows: '共享经济服务岗位' }))
testPage('pages/tools/project-member-management/settings', backend =>
  ({ ...settingsOf(backend, backend.demo.settings.harbour, backend.demo.users.lin), shows: '已投:1 / 3' }))
testPage('pages/tools/project-member-management/settings', 'proposal', backend =>
  ({ ...settingsOf(backend, backend.demo.settings.harbour, backend.demo.users.zhou), act: tap('免去治理人身份'), shows: '同意 +1' }))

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
