import type { Node, Space } from '../../backend/spaces/records'
import { testPage } from '../samples'

const path = 'pages/space-details/components/pro/shared-governance/shared-governance'
const queryOf = ({ space, node }: { space: Space, node: Node }) => ({ spaceId: space.id, opeId: node.id, spaceType: space.kind, isAdmin: 1 })

testPage('pages/space-details/components/pro/shared-governance/shared-governance', ({ demo }) => ({
  query: queryOf(demo.spaces.storage),
  act: phone => phone.getByText('展开更多2条').tap(),
  shows: '紧急采购',
}))
testPage('pages/space-details/components/pro/shared-governance/shared-governance', 'motions', ({ demo }) => ({
  query: queryOf(demo.settings.harbour),
  act: phone => phone.getByText('查看全部').tap(),
  shows: '关闭',
}))
testPage('pages/spaceGovernanceVote/spaceGovernanceVote', ({ demo }) => ({
  space: demo.settings.harbour.space.id,
  from: { path, query: queryOf(demo.settings.harbour) },
  act: phone => phone.getByText('提议任命林嘉树为治理人').tap(),
  shows: '投票中...',
}))
