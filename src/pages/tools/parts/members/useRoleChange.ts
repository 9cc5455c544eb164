import { computed, shallowReactive } from 'vue'
import { userRoleModify, type MemberOperation, type ToolMember } from '@/api/memberTool'
import { getVote, RoleChangeType, VoteStatus, type Vote } from '@/api/vote'
import { tellWhileHere } from '@/common/failures'
import { isSame } from '@/common/isSame'
import { getUserId } from '@/common/login'
import { isUnanswered } from '@/common/answers'
import { useAction } from '@/composables/useAction'
import { useDelayedStep } from '@/composables/useTimers'
import { showLoading, showToast } from '@/platform/feedback'
import { goBack, pageStack, topPage, usePage, whileHere } from '@/platform/navigation'
import { leavePage } from '@/utils/leavePage'
import { changes } from './texts'

const WORKING_TIME = 2000

/** Appoints, dismisses or removes one member, and keeps the votes that are running on him. `onAccepted` runs when the back end has taken a change. */
export function useRoleChange(member: ToolMember, operations: MemberOperation[], onAccepted: () => void) {
  const votes = shallowReactive(new Map<RoleChangeType, Vote | null | undefined>())
  const voteIds = new Map(operations.map(({ operateType, voteId }) => [operateType, voteId]))
  const later = useDelayedStep()
  const page = usePage()

  /** A vote whose counts cannot be loaded is running all the same, so it keeps its panel. */
  const loadVote = async (voteId: number) => await getVote({ voteId }).catch(tellWhileHere()) ?? null

  async function showVote(type: RoleChangeType) {
    votes.set(type, undefined)
    votes.set(type, await loadVote(voteIds.get(type)!))
  }

  /** Someone who has changed his own role may have lost the member tool, so he goes back past its list. */
  function leave() {
    if (isSame(member.userId, getUserId()) && pageStack.length > 2) goBack(2)
    else leavePage()
  }

  async function tellDone(type: RoleChangeType) {
    const { working, done } = changes[type]
    if (working) {
      showLoading(working)
      await new Promise<void>(resolve => later(WORKING_TIME, resolve))
    }
    showToast(done, working ? {} : { icon: 'success' })
    leave()
  }

  /** After a refusal another governor has probably changed the member. This page can't load him anew, so it goes back to the list, which does. */
  function leaveIfRefused(reason: unknown): never {
    if (!isUnanswered(reason) && page === topPage()) leavePage()
    throw reason
  }

  /** The back end goes by the space's present governance model, so its answer tells whether there is a vote. */
  const change = useAction(async (type: RoleChangeType) => {
    const request = userRoleModify({ memberId: member.id, governanceModel: member.governanceModel, roleKey: changes[type].roleKey })
    const started = await whileHere(request.catch(leaveIfRefused))
    const vote = started?.voteId ? await whileHere(loadVote(started.voteId)) : undefined
    onAccepted()
    // Where the starter's own yes is a majority, the vote has passed already.
    if (!started?.voteId || vote?.voteStatus === VoteStatus.PASSED) return tellDone(type)
    voteIds.set(type, started.voteId)
    votes.set(type, vote)
    member.memberState = started.memberState
    showToast('投票已发起')
  })

  for (const type of voteIds.keys()) void showVote(type)

  return {
    change,
    votes,
    showVote,
    hasRoleVote: computed(() => votes.has(RoleChangeType.APPOINT) || votes.has(RoleChangeType.DISMISS)),
    hasRemovalVote: computed(() => votes.has(RoleChangeType.REMOVE)),
  }
}
