import { MemberState, type MemberFilter, type ToolMember } from '@/api/memberTool'
import { Capacity, governanceModelNames, Role, SpaceState, SpaceType } from '@/api/space'
import { AuthPerson, JoinOrder } from '@/api/spaceMember'
import type { Viewer } from './viewer'

export const NOT_GOVERNOR = '您不是治理人，无法进行该操作'

export type ViewerStanding = Pick<Viewer, 'spaceType' | 'spaceState' | 'roleKey'>
export type JudgedMember = Pick<ToolMember, 'roleKey' | 'roleText' | 'isInternal' | 'isAuthPerson' | 'memberState' | 'governanceModel'>

export const isGovernor = ({ roleKey }: Pick<Viewer, 'roleKey'>): boolean => roleKey === Role.MANAGER
export const isAuthenticated = ({ spaceState }: ViewerStanding): boolean => spaceState === SpaceState.NORMAL

/* The list */

export function getOrders(spaceType: SpaceType): { label: string, value: JoinOrder | null }[] {
  const byTime = [{ label: '从早到晚', value: JoinOrder.EARLIEST_FIRST }, { label: '从晚到早', value: JoinOrder.LATEST_FIRST }]
  return spaceType === SpaceType.ENTERPRISE ? [{ label: '默认', value: null }, ...byTime] : byTime
}

/** Only an authenticated enterprise has external members. */
export function getRoleFilters(viewer: ViewerStanding): { label: string, filter: MemberFilter }[] {
  const choice = (label: string, roleKey: Role | null, isInternal: Capacity | null) => ({ label, filter: { roleKey, isInternal } })
  const members = isAuthenticated(viewer)
    ? [choice('内部成员', Role.USER, Capacity.EMPLOYEE), choice('外部成员', Role.USER, Capacity.NATURAL_PERSON)]
    : [choice('成员', Role.USER, Capacity.EMPLOYEE)]
  return [choice('全部', null, null), choice('治理人', Role.MANAGER, Capacity.EMPLOYEE), ...members]
}

/** Whether a member's settings open, are refused in words, or are not offered at all. */
export function getSettingsAccess(viewer: ViewerStanding, member: Pick<JudgedMember, 'roleKey'>): 'open' | 'refused' | 'none' {
  if (viewer.spaceType !== SpaceType.ENTERPRISE) return isGovernor(viewer) ? 'open' : 'refused'
  if (viewer.spaceState === SpaceState.UNAUTHENTICATED) return 'open'
  if (!isAuthenticated(viewer)) return 'none'
  if (isGovernor(viewer)) return 'open'
  if (viewer.roleKey !== Role.USER) return 'none'
  return isGovernor(member) ? 'refused' : 'open'
}

/* The settings */

/** What follows "当前身份:". Without it the line is left out. */
export function getIdentity(viewer: ViewerStanding, member: JudgedMember): string | undefined {
  if (viewer.spaceType === SpaceType.PROJECT) return member.roleText
  if (viewer.spaceType === SpaceType.ORGANISATION) return isGovernor(member) ? '治理人' : '普通成员'
  if (member.isInternal !== Capacity.EMPLOYEE) return isAuthenticated(viewer) ? '外部成员' : undefined
  if (isAuthenticated(viewer) && member.isAuthPerson === AuthPerson.YES) return '企业治理人(授权人)'
  if (isGovernor(member)) return '治理人'
  return member.roleKey === Role.USER ? '普通成员' : undefined
}

export type MemberAction = 'dismiss' | 'appoint' | 'makeInternal'

/** The one action under the identity. It is shown to an ordinary member too, whose tap is refused. */
export function getAction(viewer: ViewerStanding, member: JudgedMember): MemberAction | undefined {
  if (!(member.governanceModel in governanceModelNames)) return
  if (viewer.spaceType === SpaceType.ENTERPRISE) {
    if (member.isInternal !== Capacity.EMPLOYEE) return isAuthenticated(viewer) ? 'makeInternal' : undefined
    if (isGovernor(member) && member.isAuthPerson !== AuthPerson.NO) return
  }
  else if (member.memberState !== MemberState.NORMAL) return
  if (isGovernor(member)) return 'dismiss'
  return member.roleKey === Role.USER && (isGovernor(viewer) || viewer.roleKey === Role.USER) ? 'appoint' : undefined
}
