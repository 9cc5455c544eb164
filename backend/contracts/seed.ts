import type { Api } from '../core/api.ts'
import type { Demo } from '../core/area.ts'
import { addContract } from './contractCalls.ts'
import type { Contract, ContractMember } from './records.ts'

const day = 24 * 3600_000
const [gu, zhou, lin, wang] = [1, 2, 3, 4] as const

export function seedContracts(api: Api, { spaces: { qiming, hengyue, alliance, shanghai, testing, storage } }: Demo): void {
  const { world } = api
  type Draft = Pick<Contract, 'type' | 'name' | 'partyaId' | 'partybId' | 'sourceId'> & Partial<Contract>
  const signed = { sts: 'SIGNED_SUCCESS', isSigned: true, due: Date.now() + 60 * day, isDone: false }
  const add = (draft: Draft, people: Partial<ContractMember>[]) =>
    addContract(api, { ...signed, ...draft }, people.map(person => ({ userId: gu, party: 'PARTY_A', isAgent: false, ...person })))

  const both: Partial<ContractMember>[] = [{ userId: gu, isAgent: true, isInitiator: true }, { userId: wang, party: 'PARTY_B', isAgent: true }]
  const project = { type: 'CONT_PRO', sourceId: storage.node.id, partyaId: qiming.node.id, partybId: hengyue.node.id } as const
  const posts = [
    { userId: gu, name: '项目经理', notes: '统筹进度、质量与成本，每周向各方通报一次。' },
    { userId: zhou, name: '并网验收专员', notes: '对接电网公司，准备并网检测与验收资料。' },
    { userId: lin, name: '电气安装工程师', notes: '负责储能舱电气接线与安装质量自检。' },
  ].map(post => ({ id: world.takeId(), ...post }))
  add({ ...project, name: '储能电池采购合同', posts }, [...both, { userId: zhou }, { userId: lin, party: 'PARTY_B' }])
  add({ ...project, name: '并网检测技术服务合同', sts: 'EDITING', isSigned: false }, both)
  add({ ...project, name: '土建施工总承包合同', due: Date.now() - 5 * day }, both)
  add({ ...project, name: '施工监理委托合同', isDone: true }, [{ userId: zhou, isAgent: true }, { userId: wang, party: 'PARTY_B', isAgent: true }])
  add({ ...project, name: '能量管理系统软件许可合同', sts: 'EDITING' }, both)
  add({ ...project, type: 'CONT_INDUSTRY', sourceId: alliance.node.id, name: '储能产业运营服务合约' }, both)
  add({
    type: 'CONT_ORG',
    name: '上海分会共建合约',
    sourceId: alliance.node.id,
    partyaId: alliance.node.id,
    partybId: shanghai.node.id,
    targets: [
      { targetName: '发展会员企业 30 家', timeLimitType: 'LIMITED', progress: 62, period: [Date.now() - 132 * day, Date.now() + 48 * day] },
      { targetName: '组织技术交流', timeLimitType: 'UNLIMITED', progress: 40 },
    ],
  }, [{ userId: gu, isAgent: true }, { userId: zhou, party: 'PARTY_B', isAgent: true }])
  add({ type: 'CONT_ORG', name: '检测认证专业组共建合约', sourceId: alliance.node.id, partyaId: shanghai.node.id, partybId: testing.node.id, sts: 'EDITING', isSigned: false }, both)
  add({ type: 'CONT_ORG_JOB', name: '分会秘书长岗位合约', sourceId: alliance.node.id, partyaId: shanghai.node.id, partybId: zhou }, [
    { userId: gu, isAgent: true },
    { userId: zhou, party: 'PARTY_B', isAgent: true },
  ])
  add({ type: 'CONT_ENT_JOB', name: '电气工程师岗位合约', sourceId: qiming.node.id, partyaId: qiming.node.id, partybId: zhou }, [
    { userId: gu, isAgent: true },
    { userId: zhou, party: 'PARTY_B', isAgent: true },
  ])
  const position = { type: 'CONT_ENT_JOB', sourceId: hengyue.node.id, partyaId: hengyue.node.id, partybId: gu, sts: 'EDITING', isSigned: false } as const
  add({ ...position, name: '储能技术顾问岗位合约' }, [{ userId: wang, isAgent: true }])
}
