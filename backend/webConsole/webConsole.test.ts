import { afterEach, beforeEach, expect, test } from 'vitest'
import { findContracts, getContract, getContractIdentity } from '@/api/contract'
import { findModule } from '@/api/contractModule'
import { EditStatus } from '@/api/stage'
import { startServer, type Backend } from '../server.ts'
import { stagesOf } from '../tasks/stages.ts'
import { callAs, playStandIn } from '../testing.ts'

let backend: Backend
beforeEach(async () => { backend = await startServer({ port: 0 }) })
afterEach(() => backend.close())

const play = (words: string, label: string, values?: Record<string, string>) => playStandIn(backend, '网页端合约编辑', words, label, values)

test('the console writes a project contract, and changes nothing when one value is wrong', async () => {
  const { id, name } = backend.demo.contracts.testing
  play(name, '保存合同内容', { amount: '99.50', payer: '乙方' })
  expect(() => play(name, '保存合同内容', { content: '', amount: '1.234' })).toThrow('两位小数')
  play(name, '保存岗位', { lines: '检测工程师 | 现场检测 | 王启明' })
  expect(() => play(name, '保存岗位', { lines: '助理\n顾问 | | 赵一航' })).toThrow('不是该合同的成员')
  play(name, '保存权益分配', { lines: `${backend.demo.equity.income.title} | 5 | 每年复检` })

  const contract = await (await callAs(backend, '王启明'))(getContract, { id })
  expect(findModule(contract, 'CONTRACT_AMOUNT')!.moduleCommonResp).toEqual({ allAmount: 99.5, payer: 'PARTY_B' })
  expect(findModule(contract, 'CONTENT')!.moduleCommonResp!.content).toContain('合同标的')
  expect(findModule(contract, 'POST')).toMatchObject({ showFlag: 'Y', moduleCommonResp: { proPostRespList: [{ userInfoResp: { id: 4 } }] } })
  expect(findModule(contract, 'EQUITY_DIST')!.moduleCommonResp!.proEquityDistributionList).toMatchObject([{ proportion: 5, obligationList: ['每年复检'] }])
})

test('in an amendment it marks the stages that it changes', () => {
  const { id, name } = backend.demo.contracts.software
  play(name, '保存阶段', { lines: '部署与联调 | 2030-01-01 | 2030-02-01\n培训 | 2030-02-02 | 2030-02-09' })
  expect(Object.fromEntries(stagesOf(backend.api, id).map(({ stageName, editStatus }) => [stageName, editStatus])))
    .toEqual({ 部署与联调: EditStatus.CHANGED, 试运行: EditStatus.DELETED, 培训: EditStatus.ADDED })
})

test('an industry contract starts with both authorised persons in their seats', async () => {
  const { qiming, hengyue } = backend.demo.spaces
  play('新的产业运营合约', '发起', { operator: qiming.node.name, customer: hengyue.node.name })
  const wang = await callAs(backend, '王启明')
  const [started] = await wang(findContracts, { contType: 'CONT_INDUSTRY', signedFlag: 'N' })
  expect((await wang(getContractIdentity, { id: started!.id }))!.memberTagList).toEqual(['AUTHORIZER', 'AGENT', 'PARTY_B'])
})
