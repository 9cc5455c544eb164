/*
 * Fills the world with demo data: enterprises, a tree of organisations, projects with work units,
 * and contracts between them. Spaces are built through `Spaces` and contracts through
 * `addContract`, with a few fields then set directly on the rows. The order matters, because
 * contracts refer to nodes created earlier, and the credentials are marked as announced only after
 * the joins. The main spaces and units are returned to the caller.
 */
import type { Api } from '../core/api.ts'
import type { Contract, ContractMember } from '../contracts/records.ts'
import type { Node } from './records.ts'
import { addContract } from '../contracts/contractCalls.ts'
import { Spaces } from './spaces.ts'

/**
 * In milliseconds, so that it can be added to and taken from `Date.now()`.
 */
const day = 24 * 3600_000
/** The sixth of the demo people belongs nowhere yet: the app greets him with the creation of a space. */
const [gu, zhou, lin, wang, chen] = [1, 2, 3, 4, 5] as const

const charter = `第一条  本空间成员以真实身份参与协作。
第二条  重要事项由治理人议定，议定结果对全体成员公开。
第三条  成员对工作中知悉的商业信息负有保密义务。
第四条  成员可随时查看自己的权限凭证与签约记录。`

/** The spaces of the demo people: one of each kind and state, with contracts in every stage. */
export function seedSpaces(api: Api) {
  const { world } = api
  const spaces = new Spaces(api)
  const industries = world.table('industries').all()
  // Takes the second industry, so the table must hold at least two rows before this runs, or
  // reading `id` throws.
  const energy = industries[1]!.id

  type Draft = Pick<Contract, 'type' | 'name' | 'partyaId' | 'partybId' | 'sourceId'> & Partial<Contract>
  // What a contract has unless its draft says otherwise: signed, not done, and due in 60 days.
  const signed = { sts: 'SIGNED_SUCCESS', isSigned: true, due: Date.now() + 60 * day, isDone: false }
  // The later spread wins, so a draft overrides `signed` and a person overrides the defaults. `{
  // isAgent: true }` alone therefore means gu, as agent of party A.
  const add = (draft: Draft, people: Partial<ContractMember>[]) =>
    addContract(api, { ...signed, ...draft }, people.map(person => ({ userId: gu, party: 'PARTY_A', isAgent: false, ...person })))

  /* Enterprises, one for each state of the authentication */

  const qiming = spaces.create({ userId: gu, kind: 2, name: '启明储能', state: 0, industryId: energy, regulation: charter, introduction: '专注工商业储能系统的设计与集成。' })
  // Only the node takes the long name. The space keeps the short one, and `toContent` returns
  // both, as `opeName` and `spaceName`.
  qiming.node.name = '上海启明储能科技有限公司'
  spaces.join(zhou, qiming.node.id)
  spaces.join(lin, qiming.node.id, 'TEMPORARY_USER')
  spaces.join(chen, qiming.node.id, 'USER', 1)
  const hengyue = spaces.create({ userId: wang, kind: 2, name: '恒岳电气', state: 0, industryId: energy, regulation: charter })
  hengyue.node.name = '苏州恒岳电气有限公司'
  spaces.join(lin, hengyue.node.id)
  // These three differ only in name and state. The inner `create` runs first, as `join` needs the
  // id of the new node.
  for (const [name, state] of [['明远工程咨询', 30], ['浦江能源服务', 31], ['东海检测技术', 33]] as const) {
    spaces.join(zhou, spaces.create({ userId: gu, kind: 2, name, state }).node.id)
  }

  /* An organisation of three levels */

  const alliance = spaces.create({ userId: gu, kind: 0, name: '华东储能产业联盟', industryId: energy, regulation: charter, needsApproval: true })
  const shanghai = spaces.create({ userId: gu, parent: alliance.node, kind: 0, name: '上海分会', industryId: energy, state: 0 })
  const testing = spaces.create({ userId: wang, parent: shanghai.node, kind: 0, name: '检测认证专业组', industryId: energy, state: 10 })
  const grids = spaces.create({ userId: wang, parent: shanghai.node, kind: 0, name: '并网技术专业组', industryId: energy })
  const jiangsu = spaces.create({ userId: wang, parent: alliance.node, kind: 0, name: '江苏分会', industryId: energy })
  // `toTree` shows an organisation as signed by this flag on its node, not by the state of its
  // space. The node of `testing` keeps the flag it was created with.
  for (const { node } of [shanghai, grids, jiangsu]) node.isSigned = true
  spaces.join(wang, alliance.node.id)
  spaces.join(zhou, shanghai.node.id)
  spaces.join(lin, shanghai.node.id, 'TEMPORARY_USER')
  spaces.join(gu, testing.node.id)

  /* A project with work units, and enough others for a second and a third page */

  const storage = spaces.create({ userId: gu, kind: 1, name: '临港储能电站二期建设', industryId: energy, regulation: charter, needsApproval: true })
  // Work units are nodes in the project's own space, unlike the lower organisations above, which
  // are created as spaces of their own.
  const unit = (name: string, isSigned = true): Node => spaces.addNode({ spaceId: storage.space.id, parent: storage.node, name, isSigned })
  const electric = unit('电气安装组')
  const grid = unit('并网验收组')
  // Nobody is made governor here, so `governorsOf` falls back to the governors of the project's
  // root.
  const commerce = unit('商务与合同组', false)
  spaces.join(gu, electric.id, 'MANAGER')
  // The root comes before the work unit, because `homeOf` takes a person's first membership in the
  // space.
  spaces.join(zhou, storage.node.id)
  spaces.join(zhou, grid.id, 'MANAGER')
  spaces.join(lin, electric.id)
  spaces.join(wang, storage.node.id, 'TEMPORARY_USER')
  for (const [i, member] of spaces.memberships.filter(({ spaceId }) => spaceId === storage.space.id).entries()) {
    // Entered last, so it leads the list.
    member.enterTime = Date.now() + 1000
    // Staggers the joining dates: index 0 goes back 90 days, index 1 goes back 78, index 2 goes
    // back 66. From index 8 on the shift would be negative and the date would lie in the future.
    member.joinTime -= (90 - 12 * i) * day
  }
  const places = ['张江', '嘉定', '松江', '青浦', '宝山', '奉贤', '金山', '崇明', '闵行', '苏州', '无锡']
  for (const [i, place] of places.entries()) {
    // The remainder is 3 at indexes 3 and 7 only, so two of the eleven places get state 1 and the
    // others 0.
    const { node } = spaces.create({ userId: gu, kind: 1, name: `${place}光储充一体化项目`, industryId: energy, state: i % 4 === 3 ? 1 : 0 })
    // Varies the number of members: index 0 adds nobody, index 4 adds all four, and index 5 starts
    // again with nobody.
    for (const userId of [zhou, lin, wang, chen].slice(0, i % 5)) spaces.join(userId, node.id)
    spaces.create({ userId: gu, kind: 1, name: `${place}能效改造项目`, industryId: energy })
  }

  /* Contracts in every stage */

  const both: Partial<ContractMember>[] = [{ userId: gu, isAgent: true, isInitiator: true }, { userId: wang, party: 'PARTY_B', isAgent: true }]
  // `as const` keeps `type` a literal, which the spreads below need to fit `Draft`.
  const project = { type: 'CONT_PRO', sourceId: storage.node.id, partyaId: qiming.node.id, partybId: hengyue.node.id } as const
  // Each post takes its id from the world, as `addNode` does for a node.
  const posts = [
    { userId: gu, name: '项目经理', notes: '统筹进度、质量与成本，每周向各方通报一次。' },
    { userId: zhou, name: '并网验收专员', notes: '对接电网公司，准备并网检测与验收资料。' },
    { userId: lin, name: '电气安装工程师', notes: '负责储能舱电气接线与安装质量自检。' },
  ].map(post => ({ id: world.takeId(), ...post }))
  add({ ...project, name: '储能电池采购合同', posts }, [...both, { userId: zhou }, { userId: lin, party: 'PARTY_B' }])
  add({ ...project, name: '并网检测技术服务合同', sts: 'EDITING', isSigned: false }, both)
  // Signed but 5 days past its due date, with `isDone` still false from the defaults.
  add({ ...project, name: '土建施工总承包合同', due: Date.now() - 5 * day }, both)
  add({ ...project, name: '施工监理委托合同', isDone: true }, [{ userId: zhou, isAgent: true }, { userId: wang, party: 'PARTY_B', isAgent: true }])
  // Overrides `sts` alone, so `isSigned` stays true from the defaults.
  add({ ...project, name: '能量管理系统软件许可合同', sts: 'EDITING' }, both)
  // The type and source stand after the spread and so replace those of `project`, while both
  // parties stay the same.
  add({ ...project, type: 'CONT_INDUSTRY', sourceId: alliance.node.id, name: '储能产业运营服务合约' }, both)
  // The limited target runs 132 + 48 = 180 days, of which about 73% have passed at a progress of
  // 62. The unlimited one has no period.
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
  // In a job contract `partybId` is the id of a user, where the contracts above have that of a
  // node.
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

  // Credentials are news only when someone joins from now on.
  for (const credential of spaces.credentials.all()) credential.isAnnounced = true

  return { qiming, hengyue, alliance, shanghai, testing, grids, jiangsu, storage, units: { electric, grid, commerce } }
}
