import { Capacity, SpaceType } from '@/api/space'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import type { Identity, Membership } from './records.ts'
import { isAuthenticated, Spaces } from './spaces.ts'

/** The enterprise through which natural persons are paid. It has no space. */
export const serviceEnterprise = { entId: 900, name: '沃垣灵活用工服务有限公司', did: 'did:wy:ent:SERVICE00000000000900' }

const naturalPerson: Identity = { isInternal: Capacity.NATURAL_PERSON, entId: serviceEnterprise.entId }

/** Spread it into the input of a call in which the user names an identity. */
export const identityReaders = { isInternal: read.optional(read.oneOf(Capacity)), entId: read.optional(read.id) }

export const enterpriseNameOf = ({ world }: Api, entId: number): string => world.table('nodes').get(entId)?.name ?? serviceEnterprise.name

/** Someone's memberships as an employee of an enterprise, authenticated or not. */
export function jobsOf(api: Api, userId: number): Membership[] {
  const spaces = new Spaces(api)
  return spaces.memberships.filter(row => row.userId === userId && spaces.getSpace(row.spaceId).kind === SpaceType.ENTERPRISE && spaces.isFormal(row))
}

/** The identity under which someone joins a node. A member of the space keeps the one that he has. */
export function chooseIdentity(api: Api, userId: number, nodeId: number, wish: Partial<Identity> = {}): Identity {
  const spaces = new Spaces(api)
  const space = spaces.spaceOf(nodeId)
  const home = spaces.homeOf(userId, space.id)
  if (home) return { isInternal: home.isInternal, entId: home.entId }
  const isHired = space.kind === SpaceType.ENTERPRISE && wish.isInternal !== Capacity.NATURAL_PERSON
  return isHired ? { isInternal: Capacity.EMPLOYEE, entId: nodeId } : checkIdentity(api, userId, wish)
}

/**
 * The identity that someone wishes for in an organisation or project. An enterprise that isn't authenticated or doesn't employ him is refused.
 * Whoever names none works for his first authenticated employer, else as a natural person.
 */
export function checkIdentity(api: Api, userId: number, { isInternal, entId }: Partial<Identity>): Identity {
  if (isInternal === Capacity.NATURAL_PERSON) return naturalPerson
  const spaces = new Spaces(api)
  const job = jobsOf(api, userId).find(({ nodeId, spaceId }) => (!entId || nodeId === entId) && isAuthenticated(spaces.getSpace(spaceId)))
  if (entId && !job) throw new Refusal('您不是该认证企业的员工，请重新选择身份')
  return job ? { isInternal: Capacity.EMPLOYEE, entId: job.nodeId } : naturalPerson
}

export const hasAcceptedSharing = ({ world }: Api, userId: number, industryId: number): boolean =>
  !!world.table('sharingConsents').find(row => row.userId === userId && row.industryId === industryId)

/** A natural person accepts the industry's agreement by joining one of its spaces. */
export function acceptSharing(api: Api, userId: number, industryId?: number): void {
  if (industryId && !hasAcceptedSharing(api, userId, industryId)) api.world.table('sharingConsents').add({ userId, industryId })
}
