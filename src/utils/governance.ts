import { answerQrApplyJoin, checkQrApplyJoin, type JoinAnswer } from '@/api/joining'
import { ActState, type ActCheck } from '@/api/notice'
import { checkRoleModifyVote, checkSpaceModifyVote, submitRoleModifyVote, type VoteChoice } from '@/api/vote'
import type { Id } from '@/common/call'
import { ifUnanswered } from '@/common/catchingUp'
import { getUserId } from '@/common/login'
import { showToast } from '@/platform/feedback'
import { openPage, whileHere } from '@/platform/navigation'
import { setCurrentSpace } from '@/store/currentSpace'

/** Answers to a space's votes and approvals. Before each answer, the back end is asked whether the matter is still open. */

/** Why the user can't answer. */
export interface Refusal { title: string, note: string, confirmText: string, icon?: string }
/** The list from which the user answers. */
export interface AnswerHost {
  reload: () => unknown
  explain: (refusal: Refusal) => void
}

const notAllowed = { title: '无法投票', confirmText: '我知道了', icon: '/static/basic/unhappy-icon.png' }
const ended = { title: '投票已结束', confirmText: '知道了' }
const refusals: Record<number, Omit<Refusal, 'note'>> = {
  [ActState.NOT_ENTITLED]: notAllowed,
  [ActState.ALREADY_ANSWERED]: notAllowed,
  [ActState.ENDED]: ended,
  [ActState.VOID]: ended,
}

async function whenAllowed(check: Promise<ActCheck | null>, { explain, reload }: AnswerHost, act: () => unknown) {
  const { state = -1, message = '' } = await check ?? {}
  if (state === ActState.ALLOWED) return act()
  const refusal = refusals[state]
  if (!refusal) return
  explain({ ...refusal, note: message })
  // The list still shows the matter as open, so it is reloaded.
  reload()
}

/** By user and matter, the answers that were sent and may have arrived. The check would refuse the user's own answer, so it is left out for them. */
const unsureMatters = new Set<string>()

async function answer(matter: Id, check: (matter: { businessGroup: Id }) => Promise<ActCheck | null>, host: AnswerHost, send: () => Promise<unknown>) {
  const key = `${getUserId()} ${matter}`
  async function act() {
    await send().catch(ifUnanswered(() => unsureMatters.add(key)))
    unsureMatters.delete(key)
    showToast('操作成功', { icon: 'success', duration: 2000 })
    // Waiting for the reload keeps the user from answering a second time.
    await host.reload()
  }
  return unsureMatters.has(key) ? act() : whenAllowed(check({ businessGroup: matter }), host, act)
}

export const answerRoleVote = (businessGroup: Id, optionType: VoteChoice, host: AnswerHost) =>
  answer(businessGroup, checkRoleModifyVote, host, () => submitRoleModifyVote({ businessGroup, optionType }))

/** Whether someone may join the space. */
export const answerApplication = (businessGroup: Id, result: JoinAnswer, host: AnswerHost) =>
  answer(businessGroup, checkQrApplyJoin, host, () => answerQrApplyJoin({ result, businessGroup }))

/** A vote on changed settings takes place on the space's settings page. */
export const openSettingsVote = (businessGroup: Id, space: object, host: AnswerHost) =>
  whenAllowed(whileHere(checkSpaceModifyVote({ businessGroup })), host, () => {
    setCurrentSpace(space)
    return openPage('pages/space-set/space-set')
  })
