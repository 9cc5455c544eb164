import type { Backend } from '../../backend/server'
import { testPage } from '../samples'

const at = ({ space, node }: Backend['demo']['spaces']['qiming']) =>
  ({ space: space.id, query: { spaceId: space.id, spaceType: space.kind, opeId: node.id, industryId: space.industryId } })

testPage('pages/tool-list/tool-list', 'enterprise', ({ demo }) => ({ ...at(demo.spaces.qiming), shows: '财务管理' }))
testPage('pages/tool-list/tool-list', 'organisation', ({ demo }) => ({ ...at(demo.spaces.alliance), shows: '圈子创建' }))
testPage('pages/tool-list/tool-list', 'project', ({ demo }) => ({ ...at(demo.spaces.storage), shows: '签约建组' }))
testPage('pages/tool-list/tool-list', 'units', ({ demo }) => ({
  ...at(demo.spaces.storage),
  as: '周雅宁',
  act: phone => phone.getByRole('button', { name: '切换' }).click(),
  shows: '并网验收组',
}))
testPage('pages/tool-list/tool-list', 'locked', ({ demo }) => ({
  ...at(demo.spaces.unauthenticated),
  act: phone => phone.getByRole('button', { name: '财务管理' }).click(),
  shows: '仅完成企业认证的空间才能使用工具功能',
}))

testPage('pages/content/content')
testPage('pages/leilan/leilanToPc')
testPage('pages/enterPcTip/enterPcTip')
testPage('pages/contract-tasks/jumpToPc')
