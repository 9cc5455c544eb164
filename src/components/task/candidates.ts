import { Role, SpaceType } from '@/api/space'
import { getMemberships, type SpaceMembership } from '@/api/spaceMember'
import type { Owner } from '@/api/stage'
import type { TaskUser } from '@/api/task'
import { getNewOrg, getNewPro } from '@/api/taskGroup'
import { isSame } from '@/common/isSame'

/** Someone whom the people picker offers. A locked one stays chosen. */
export interface TaskCandidate extends TaskUser { roleText?: string, isLocked?: boolean }
/** `unitName` names the node that they belong to. */
export interface TaskCandidates { people: TaskCandidate[], unitName?: string }

/** The full members of a node. Each keeps the id of his membership there. */
export async function findMembers({ spaceId, opeId, spaceType }: Owner): Promise<TaskCandidate[]> {
  const members = await getMemberships({ spaceId, opeId, spaceType, excludeRoleKeySet: [Role.TEMPORARY_USER, Role.TEMPORARY_MANAGER] })
  const toCandidate = ({ id, userId, nickName, headImageUrl, roleText }: SpaceMembership) =>
    ({ id, userId, realName: nickName, headImageUrl, roleText, spaceType, opeId })
  return members?.map(toCandidate) ?? []
}

const getName = async ({ opeId: id, spaceType }: Owner) =>
  Number(spaceType) === SpaceType.ORGANISATION ? (await getNewOrg({ id })).orgName : (await getNewPro({ id })).proName

export async function findCandidates(owner: Owner): Promise<TaskCandidates> {
  const [people, unitName] = await Promise.all([findMembers(owner), getName(owner)])
  return { people, unitName }
}

const includes = (people: { userId: number }[], { userId }: TaskUser) => people.some(person => isSame(person.userId, userId))

/** A choice adds and removes people relative to those with whom its sheet was opened. Who has come in meanwhile stays. */
export const applyChoice = (people: TaskUser[], chosen: TaskUser[], opened: { userId: number }[]): TaskUser[] =>
  [...people.filter(person => includes(chosen, person) || !includes(opened, person)), ...chosen.filter(person => !includes(people, person))]
