import type { Page } from '@playwright/test'
import { startSigningConfirmation } from '../../backend/signing/confirmations'
import { testPage } from '../samples'
import { confirmWithName, openContract } from './steps'

const viewOf = ({ id }: { id: number }) => ({ path: 'pages/contract-view/contract-view', query: { id } } as const)
const tap = (phone: Page, name: string, module?: string) =>
  (module ? phone.getByRole('region', { name: module }) : phone).getByRole('button', { name }).click()

testPage('pages/contract-view/contract-view', ({ demo }) => ({
  query: { id: demo.contracts.testingGroup.id },
  act: phone => tap(phone, '沟通(1条)', '合约文本'),
  shows: '第三条的通报周期',
}))
testPage('pages/contract-view/contract-view', 'incomplete', ({ demo }) => ({
  query: { id: demo.contracts.testingGroup.id },
  act: phone => tap(phone, '发起确认'),
  shows: '有签约组件内容未填写：',
}))
testPage('pages/contract-view/contract-view', 'signed project', ({ demo }) => ({ query: { id: demo.contracts.purchase.id }, shows: '一、合同标的' }))
testPage('pages/contract-view/contract-view', 'to submit', ({ demo }) => ({ as: '周雅宁', query: { id: demo.contracts.fireSafety.id }, shows: '需要甲方发起提签' }))
testPage('pages/contract-view/contract-view', 'two signers', ({ demo }) => ({ as: '林嘉树', query: { id: demo.contracts.trainer.id }, shows: '去确认' }))
testPage('pages/contract-view/contract-view', 'industry', ({ demo }) => ({ query: { id: demo.contracts.operation.id }, shows: '历史版本' }))
testPage('pages/contract-view/contract-view', 'password', ({ demo }) => ({
  as: '林嘉树',
  query: { id: demo.contracts.trainer.id },
  act: phone => tap(phone, '去确认').then(() => tap(phone, '开始签名')),
  shows: '忘记安全码',
}))
testPage('pages/contract-view/contract-view', 'legal name', ({ demo, api }) => {
  startSigningConfirmation(api, demo.contracts.testing)
  return { as: '王启明', query: { id: demo.contracts.testing.id }, act: phone => confirmWithName(phone, ''), shows: '请填写真实姓名' }
})
testPage('pages/chat/chat-box', 'contract', {
  from: { path: 'pages/chat/chat' },
  act: phone => openContract(phone, '检测认证专业组共建合约'),
  shows: '发起确认',
})
testPage('pages/chat/chat-box', 'contract comment', {
  from: { path: 'pages/chat/chat' },
  act: phone => openContract(phone, '检测认证专业组共建合约').then(() => tap(phone, '沟通并转发', '基本信息')),
})

testPage('pages/text-edit/text-edit', ({ demo }) => ({ from: viewOf(demo.contracts.testingGroup), act: phone => tap(phone, '编辑', '合约文本') }))
testPage('pages/text-edit/text-edit', 'read', ({ demo }) => ({ from: viewOf(demo.contracts.purchase), act: phone => tap(phone, '查看详情'), shows: '五、争议解决' }))

testPage('pages/text-module/text-module', ({ demo }) => ({
  from: viewOf(demo.contracts.testingGroup),
  async act(phone) {
    await tap(phone, '模板', '合约文本')
    await phone.getByText('专业工作组共建合约').click()
  },
}))
testPage('pages/template-content/template-content', ({ api }) => ({
  query: { id: api.world.table('textTemplates').all()[0]!.id, moduleType: 'CONTENT' },
  shows: '第一条',
}))
