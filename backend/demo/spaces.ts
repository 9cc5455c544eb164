/*
 * Founds the demo's enterprises, organisations and projects and lets people join them at staggered
 * moments in the past. found and admit wrap the founding and the joining in happened, counted in
 * days, and the three seed functions combine them. Enterprises come first because qiming's node
 * operates the alliance, and a parent is founded before its children because they need its node.
 * User ids are the fixed numbers 1 to 5, so the demo people must have been created in that order.
 * seedSpaces merges the results into one object, which the other seeders read by key.
 */
import { AccessRule, Capacity, Role, SpaceState, SpaceType } from '@/api/space'
import type { Api } from '../core/api.ts'
import { happened } from '../core/happened.ts'
import { join, type Joining } from '../spaces/memberships.ts'
import type { Node } from '../spaces/records.ts'
import { addNode, foundSpace, renameNode, type Founding } from '../spaces/structure.ts'
import type { Demo } from './index.ts'

/** The sixth of the demo people belongs nowhere yet: the app greets him with the creation of a space. */
const [gu, zhou, lin, wang, chen] = [1, 2, 3, 4, 5] as const

const regulation = `第一条  本空间成员以真实身份参与协作。
第二条  重要事项由治理人议定，议定结果对全体成员公开。
第三条  成员对工作中知悉的商业信息负有保密义务。
第四条  成员可随时查看自己的权限凭证与签约记录。`

/**
 * Keep daysAgo smaller for a child than for its parent, and for a member than for the space
 * joined, or the history contradicts itself.
 */
const found = (api: Api, daysAgo: number, founding: Founding) => happened(24 * daysAgo, () => foundSpace(api, founding))
/**
 * Anything in more is passed on to join and spread last; without a role there, join decides.
 */
const admit = (api: Api, daysAgo: number, userId: number, node: Node, more?: Partial<Joining>) =>
  happened(24 * daysAgo, () => join(api, { userId, nodeId: node.id, ...more }))

/** One enterprise for each state of the authentication. */
function seedEnterprises(api: Api, industryId: number) {
  const kind = SpaceType.ENTERPRISE
  const introduction = '专注工商业储能系统的设计与集成。'
  const qiming = found(api, 240, { userId: gu, authPersonId: gu, kind, name: '启明储能', industryId, regulation, introduction })
  // The founding used the short name; the node now gets the company's full name.
  renameNode(api, qiming.node, '上海启明储能科技有限公司')
  admit(api, 228, zhou, qiming.node, { byId: gu })
  // chen joins as a natural person, while lin below holds a temporary role.
  admit(api, 45, chen, qiming.node, { identity: { isInternal: Capacity.NATURAL_PERSON } })
  admit(api, 2, lin, qiming.node, { role: Role.TEMPORARY_USER })

  const hengyue = found(api, 210, { userId: wang, authPersonId: wang, kind, name: '恒岳电气', industryId, regulation })
  renameNode(api, hengyue.node, '苏州恒岳电气有限公司')
  admit(api, 196, lin, hengyue.node, { byId: wang })

  // These have neither an authPersonId nor an industry; the state is handed over directly instead.
  // zhou joins five days after the founding.
  function unverified(name: string, state: SpaceState) {
    const enterprise = found(api, 250, { userId: gu, kind, name, state })
    admit(api, 245, zhou, enterprise.node)
    return enterprise
  }
  return {
    qiming,
    hengyue,
    unauthenticated: unverified('明远工程咨询', SpaceState.UNAUTHENTICATED),
    underReview: unverified('浦江能源服务', SpaceState.UNDER_REVIEW),
    rejected: unverified('东海检测技术', SpaceState.REJECTED),
  }
}

/** An organisation of three levels. */
function seedOrganisations(api: Api, industryId: number, operatorEntId: number) {
  // alliance and testing are founded with these fields alone and leave the state to foundSpace;
  // the other three take signed, which sets it to NORMAL.
  const shared = { kind: SpaceType.ORGANISATION, industryId }
  const signed = { ...shared, state: SpaceState.NORMAL }
  // Three levels: the alliance, then shanghai and jiangsu, then testing and grids below shanghai.
  const alliance = found(api, 180, { ...shared, userId: gu, name: '华东储能产业联盟', regulation, accessRule: AccessRule.ANY_GOVERNOR, operatorEntId })
  const shanghai = found(api, 150, { ...signed, userId: gu, parent: alliance.node, name: '上海分会' })
  const testing = found(api, 6, { ...shared, userId: wang, parent: shanghai.node, name: '检测认证专业组' })
  const grids = found(api, 100, { ...signed, userId: wang, parent: shanghai.node, name: '并网技术专业组' })
  const jiangsu = found(api, 140, { ...signed, userId: wang, parent: alliance.node, name: '江苏分会' })
  admit(api, 170, wang, alliance.node, { byId: gu })
  admit(api, 145, zhou, shanghai.node, { byId: gu })
  admit(api, 3, lin, shanghai.node, { role: Role.TEMPORARY_USER })
  admit(api, 5, gu, testing.node, { byId: wang })
  return { alliance, shanghai, testing, grids, jiangsu }
}

/** A project with work units, and enough others for a second and a third page of the list. */
function seedProjects(api: Api, industryId: number) {
  const shared = { userId: gu, kind: SpaceType.PROJECT, industryId }
  const storage = found(api, 90, { ...shared, name: '临港储能电站二期建设', regulation, accessRule: AccessRule.ANY_GOVERNOR })
  // A unit is a node within the storage space, not a space of its own. commerce is the one left
  // unsigned.
  const addUnit = (name: string, isSigned: boolean) => addNode(api, { spaceId: storage.space.id, parent: storage.node, name, isSigned })
  const units = { electric: addUnit('电气安装组', true), grid: addUnit('并网验收组', true), commerce: addUnit('商务与合同组', false) }
  admit(api, 78, gu, units.electric, { role: Role.MANAGER })
  admit(api, 66, zhou, units.grid, { role: Role.MANAGER, byId: gu })
  admit(api, 42, lin, units.electric)
  admit(api, 30, wang, storage.node, { role: Role.TEMPORARY_USER })
  // It was entered last, so it leads everybody's list.
  for (const member of api.world.table('memberships').filter(({ nodeId }) => nodeId === storage.node.id)) member.enterTime = Date.now()

  const places = ['张江', '嘉定', '松江', '青浦', '宝山', '奉贤', '金山', '崇明', '闵行', '苏州', '无锡']
  // Two projects for each of the eleven places make 22, besides storage.
  for (const [i, place] of places.entries()) {
    const daysAgo = 20 + 5 * i
    // Index 3 and 7 are at risk, which are 青浦 and 崇明; the rest are normal.
    const { node } = found(api, daysAgo, { ...shared, name: `${place}光储充一体化项目`, state: i % 4 === 3 ? SpaceState.AT_RISK : SpaceState.NORMAL })
    // The number of members cycles through 0 to 4. Subtracting the user id spreads the joining: at
    // index 4 the project is 40 days old, and zhou, lin, wang and chen join 38, 37, 36 and 35 days
    // ago.
    for (const userId of [zhou, lin, wang, chen].slice(0, i % 5)) admit(api, daysAgo - userId, userId, node)
    found(api, daysAgo + 2, { ...shared, name: `${place}能效改造项目` })
  }
  return { storage, units }
}

/** The spaces of the demo people: one of each kind and state. */
export function seedSpaces(api: Api, { platform }: Demo) {
  const industryId = platform.industries.energy.id
  const enterprises = seedEnterprises(api, industryId)
  // Keys must differ between the three groups, because a later spread would silently replace an
  // earlier entry. units holds nodes rather than founded spaces.
  return { ...enterprises, ...seedOrganisations(api, industryId, enterprises.qiming.node.id), ...seedProjects(api, industryId) }
}
