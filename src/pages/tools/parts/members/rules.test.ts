import { expect, test } from 'vitest'
import { Role, SpaceState, SpaceType, type GovernanceModel } from '@/api/space'
import { getAction, getIdentity, getRoleFilters, getSettingsAccess, type JudgedMember, type ViewerStanding } from './rules'

const { MANAGER, USER, TEMPORARY_USER } = Role
const { NORMAL, UNAUTHENTICATED, UNDER_REVIEW } = SpaceState
const inEnterprise = (roleKey: Role, spaceState: SpaceState = NORMAL): ViewerStanding => ({ spaceType: SpaceType.ENTERPRISE, spaceState, roleKey })
const inOrganisation = (roleKey: Role): ViewerStanding => ({ spaceType: SpaceType.ORGANISATION, spaceState: NORMAL, roleKey })

const member: JudgedMember = { roleKey: USER, roleText: '成员', isInternal: 0, isAuthPerson: 1, memberState: 0, governanceModel: 0 }
const governor: JudgedMember = { ...member, roleKey: MANAGER }
const authorised: JudgedMember = { ...governor, isAuthPerson: 0 }
const external: JudgedMember = { ...member, isInternal: 1 }

test.each([
  [inOrganisation(MANAGER), governor, 'open'],
  [inOrganisation(USER), member, 'refused'],
  [inEnterprise(MANAGER), governor, 'open'],
  [inEnterprise(USER), external, 'open'],
  [inEnterprise(USER), governor, 'refused'],
  [inEnterprise(TEMPORARY_USER), member, 'none'],
  [inEnterprise(USER, UNAUTHENTICATED), governor, 'open'],
  [inEnterprise(MANAGER, UNDER_REVIEW), member, 'none'],
])('access to the settings, case %#', (viewer, subject, access) => {
  expect(getSettingsAccess(viewer, subject)).toBe(access)
})

test.each<[ViewerStanding, JudgedMember, string?, string?]>([
  [inOrganisation(MANAGER), governor, '治理人', 'dismiss'],
  [inOrganisation(USER), member, '普通成员', 'appoint'],
  [inOrganisation(MANAGER), external, '普通成员', 'appoint'],
  [inOrganisation(MANAGER), { ...member, memberState: 1 }, '普通成员', undefined],
  [inOrganisation(MANAGER), { ...member, roleKey: TEMPORARY_USER }, '普通成员', undefined],
  [{ ...inOrganisation(MANAGER), spaceType: SpaceType.PROJECT }, member, '成员', 'appoint'],
  [inEnterprise(MANAGER), authorised, '企业治理人(授权人)', undefined],
  [inEnterprise(MANAGER, UNAUTHENTICATED), authorised, '治理人', undefined],
  [inEnterprise(USER), governor, '治理人', 'dismiss'],
  [inEnterprise(MANAGER), { ...member, memberState: 1 }, '普通成员', 'appoint'],
  [inEnterprise(MANAGER), { ...member, governanceModel: 3 as GovernanceModel }, '普通成员', undefined],
  [inEnterprise(MANAGER), { ...member, roleKey: TEMPORARY_USER }, undefined, undefined],
  [inEnterprise(USER), external, '外部成员', 'makeInternal'],
  [inEnterprise(MANAGER, UNAUTHENTICATED), external, undefined, undefined],
])('identity and action, case %#', (viewer, subject, identity, action) => {
  expect([getIdentity(viewer, subject), getAction(viewer, subject)]).toEqual([identity, action])
})

test('only an authenticated enterprise filters by internal and external', () => {
  const labels = (viewer: ViewerStanding) => getRoleFilters(viewer).map(({ label }) => label).join()
  expect(labels(inEnterprise(USER))).toBe('全部,治理人,内部成员,外部成员')
  expect(labels(inEnterprise(USER, UNAUTHENTICATED))).toBe('全部,治理人,成员')
})
