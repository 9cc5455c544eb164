import { EntState, getJoinIdentities, getUserIdentity, isProtocolOpen, type JoinIdentity, type UserIdentity } from '@/api/joining'
import { Capacity, getEnterprise, SpaceState, SpaceType } from '@/api/space'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { hasAcceptedSharing, jobsOf, serviceEnterprise } from './identities.ts'
import { Spaces } from './spaces.ts'

const entStates: Partial<Record<SpaceState, EntState>> = { [SpaceState.NORMAL]: EntState.VERIFIED, [SpaceState.UNDER_REVIEW]: EntState.UNDER_REVIEW }

const toNaturalPerson = (userId: number): JoinIdentity => ({
  ...serviceEnterprise,
  enterpriseId: serviceEnterprise.entId,
  isInternal: Capacity.NATURAL_PERSON,
  entState: EntState.VERIFIED,
  spaceName: '',
  logo: '',
  memberCount: 0,
  userId,
  industryId: null,
  industryText: '',
})

/** For whom people work. */
export function identityCalls(api: Api): void {
  const spaces = new Spaces(api)

  function toEmployee(userId: number, entId: number): UserIdentity {
    const space = spaces.spaceOf(entId)
    return {
      isInternal: Capacity.EMPLOYEE,
      entId,
      enterpriseId: space.id,
      spaceId: space.id,
      entState: entStates[space.state] ?? EntState.UNVERIFIED,
      spaceName: space.name,
      name: spaces.getNode(entId).name,
      logo: space.picture,
      memberCount: spaces.peopleOf(space.id).length,
      did: space.did,
      userId,
      industryId: space.industryId ?? null,
      industryText: api.world.table('industries').get(space.industryId)?.name ?? '',
    }
  }

  api.answer(getJoinIdentities, {}, ({ id }) => [...jobsOf(api, id).map(({ entId }) => toEmployee(id, entId)), toNaturalPerson(id)])

  // A person has one identity in a space, so the node makes no difference.
  api.answer(getUserIdentity, { spaceId: read.id }, (user, { spaceId }) => {
    const home = spaces.homeOf(user.id, spaceId)
    return home?.isInternal === Capacity.EMPLOYEE ? toEmployee(user.id, home.entId) : null
  })

  api.answer(getEnterprise, { entId: read.id }, (_user, { entId }) => {
    const { id, name, spaceId } = spaces.getNode(entId)
    if (spaces.getSpace(spaceId).kind !== SpaceType.ENTERPRISE) throw new Refusal('企业不存在')
    return { id, name, spaceId }
  })

  api.answer(isProtocolOpen, { industryId: read.id }, (user, { industryId }) => hasAcceptedSharing(api, user.id, industryId))
}
