/*
 * Checks for each demo person that cancelling his account leaves nothing stuck with him. He either
 * leaves cleanly at once or is refused with a remedy. In that case `relieve` hands his duties to a
 * successor, and the second attempt must succeed. After both attempts `findOrphans` searches the
 * tables for leftovers, independently of the checks that the cancellation makes itself.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { cancelAccount, sendNoPhoneSmsCode, SmsPurpose } from '@/api/account'
import { ReviewState } from '@/api/circleMember'
import { hasSeats } from '@/api/contract'
import { LeadStatus } from '@/api/lead'
import { OpportunityStatus } from '@/api/opportunity'
import { InviteStatus } from '@/api/recruitInvitation'
import { isTemporary, Role } from '@/api/space'
import { managersOf, membersOf as membersOfCircle } from '../circles/members.ts'
import { isUnderReview } from '../circles/warrants.ts'
import { agentsOf } from '../contracts/contracts.ts'
import { dissolveContract, placeMember, removeMember } from '../contracts/members.ts'
import { demoPeople } from '../demo/users.ts'
import { startServer, type Backend } from '../server.ts'
import { join } from '../spaces/memberships.ts'
import { isGovernor, Spaces } from '../spaces/spaces.ts'
import { callAs, readCode } from '../testing.ts'
import { addUser } from './users.ts'

let backend: Backend
beforeEach(async () => { backend = await startServer({ port: 0 }) })
afterEach(() => backend.close())

async function cancel(name: string, phoneNo: string) {
  const caller = await callAs(backend, name)
  await caller(sendNoPhoneSmsCode, { sendMsgPlace: SmsPurpose.CANCELLATION })
  await caller(cancelAccount, { sendMsgPlace: SmsPurpose.CANCELLATION, code: readCode(backend, phoneNo) })
}

/** What only a cancelled account could move on. */
function findOrphans(): string[] {
  const { api } = backend
  const { world } = api
  const spaces = new Spaces(api)
  // A missing id counts as not gone, so records without a person are not reported.
  const isGone = (userId?: number) => !!userId && spaces.users.get(userId)!.deleted
  const contracts = world.table('contracts').filter((contract) => {
    // A cancelled holder may stay on a contract that is fully signed, since nothing waits for him
    // there.
    const isHolderAtRest = (userId: number) => userId === contract.holderId && contract.sts === 'SIGNED_SUCCESS'
    return (!contract.isSigned && isGone(contract.initiatorId)) || agentsOf(api, contract.id).some(({ userId }) => isGone(userId) && !isHolderAtRest(userId))
  })
  const nodes = spaces.nodes.filter(({ id, spaceId }) => {
    const members = spaces.membersOf(id).filter(({ role }) => !isTemporary(role))
    // One governor whose account still exists is enough, whether he is a member of the node itself
    // or is found through `governorsOf`.
    const isLed = members.some(member => isGovernor(member) && !isGone(member.userId)) || spaces.governorsOf(id).some(userId => !isGone(userId))
    // A cancelled member is always a leftover. Missing leadership matters only where the node has
    // members, so an empty node passes.
    return members.some(({ userId }) => isGone(userId)) || (members.length > 0 && (!isLed || isGone(spaces.getSpace(spaceId).authPersonId)))
  })
  // A circle counts only if someone is left in it. One without managers is reported too, because
  // `every` is true for an empty list.
  const circles = world.table('circles')
    .filter(circle => membersOfCircle(api, circle).some(({ userId }) => !isGone(userId)) && (isGone(circle.createBy) || managersOf(api, circle).every(isGone)))
  const waiting = [
    ...world.table('contractInvitations').filter(({ userId, sts }) => sts === 'PENDING' && isGone(userId)),
    ...world.table('leadApplications').filter(({ userId, isAnswered }) => !isAnswered && isGone(userId)),
    ...world.table('circleJoinRequests').filter(({ userId, state }) => state === ReviewState.PENDING && isGone(userId)),
    ...world.table('warrants').filter(warrant => isUnderReview(warrant) && isGone(warrant.userId)),
  ]
  const published = [
    ...world.table('projectLeads').filter(({ createBy, projectStatus }) => projectStatus !== LeadStatus.OFFLINE && isGone(createBy)),
    ...world.table('opportunities').filter(({ createBy, status }) => status === OpportunityStatus.PUBLISHED && isGone(createBy)),
    ...world.table('recruitments').filter(({ representativeId, status }) => status === InviteStatus.LISTED && isGone(representativeId)),
  ]
  // Names and ids are returned instead of a count, so a failing test shows what was left behind.
  return [
    ...[...contracts, ...nodes].map(({ name }) => name),
    ...circles.map(({ circleName }) => circleName),
    ...waiting.map(({ id }) => `申请或邀请 ${id}`),
    ...published.map(({ id }) => `发布 ${id}`),
  ]
}

/** Gives every node a second governor, and every party another representative. Contracts that are still being written end. */
function relieve(userId: number) {
  const { api } = backend
  const successor = addUser(api, '13900000000', { nickName: '接替者', hasBindInviteCode: true })
  for (const { id } of api.world.table('nodes').all()) join(api, { userId: successor.id, nodeId: id, role: Role.MANAGER })
  for (const contract of api.world.table('contracts').all()) {
    if (!contract.isSigned) dissolveContract(api, contract)
    else if (contract.sts !== 'SIGNED_SUCCESS') contract.sts = 'SIGNED_SUCCESS'
    // The filter makes a list of its own, so removing members inside the loop does not disturb it.
    for (const member of hasSeats(contract.type) ? agentsOf(api, contract.id).filter(agent => agent.userId === userId) : []) {
      const { party, entId } = member
      // The old agent leaves first, then the successor takes over the same party and `entId`.
      removeMember(api, contract, member)
      placeMember(api, contract, { userId: successor.id, party, isAgent: true, entId })
    }
  }
}

test.each(demoPeople)('$name can cancel only without leaving anything behind that nobody can move on', async ({ id, name, phoneNo }) => {
  // A refusal is fine only if it names the thing in 「」 and says what to do first. Any other error
  // fails here. Often the request for the code is already what gets refused.
  await cancel(name, phoneNo).catch(({ message }: Error) => expect(message).toMatch(/^您.*「.+」.*，请先.+再注销$/))
  expect(findOrphans()).toEqual([])
  // Whoever could leave at the first attempt is done, and a second attempt could not sign in as
  // him.
  if (backend.api.world.table('users').get(id)!.deleted) return

  relieve(id)
  // There is no catch this time: once his duties are handed over, a refusal is a failure.
  await cancel(name, phoneNo)
  expect(findOrphans()).toEqual([])
})
