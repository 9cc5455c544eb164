import { CredentialType } from '../../src/api/credential'
import type { Backend } from '../../backend/server'
import { testPage } from '../samples'

const queryOf = ({ api, demo }: Backend, type: CredentialType) =>
  ({ id: api.world.table('credentials').find(row => row.userId === demo.users.zhou.id && row.type === type)!.id })

testPage('pages/personal-center/credential/credential', { query: { type: 1 }, shows: '治理人' })
testPage('pages/personal-center/credential/credential', 'operation', ({ demo }) => ({
  query: { type: 2, spaceId: demo.spaces.qiming.space.id, userId: demo.users.zhou.id },
  act: phone => phone.getByRole('tab', { name: '运营权' }).tap(),
  shows: '已签约',
}))
testPage('pages/personal-center/credential/admission-credential-details', backend => ({
  as: '周雅宁',
  query: queryOf(backend, CredentialType.ADMISSION),
  shows: '准入权',
}))
testPage('pages/personal-center/credential/governance-credential-details', {
  from: { path: 'pages/personal-center/credential/credential', query: { type: 1 } },
  act: phone => phone.getByRole('button', { name: '治理凭证' }).first().tap({ position: { x: 20, y: 10 } }),
  shows: '发放空间',
})
testPage('pages/personal-center/credential/operation-credential-details', backend => ({
  as: '周雅宁',
  query: queryOf(backend, CredentialType.OPERATION),
  act: phone => phone.getByRole('button', { name: '展开' }).tap(),
  shows: '查看合约',
}))
testPage('pages/did-business-card/did-person-card', { shows: '顾明远' })
testPage('pages/personal-center/feedback', { act: phone => phone.getByRole('button', { name: '提交' }).tap(), shows: '请选择问题反馈类型' })
testPage('pages/complaint/complaint-type', {})
testPage('pages/complaint/complaint-know', {})
testPage('pages/complaint/complaint-initiate', { query: { type: 3 }, shows: '欺诈骗钱' })
