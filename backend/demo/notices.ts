/*
 * Fills the message centre by running the joining functions at past times, then sets the read
 * state of all notices by their age. That last pass must stay at the end, since a notice sent
 * after it would not be covered.
 */
import { JoinAnswer } from '@/api/joining'
import { SpaceType } from '@/api/space'
import { DAY } from '@/common/date'
import type { Api } from '../core/api.ts'
import { daysAgo, happened } from '../core/happened.ts'
import { sendNotice } from '../notices/notices.ts'
import { answerApplication, applyToJoin, inviteToSpace } from '../spaces/joining.ts'
import { foundSpace } from '../spaces/structure.ts'
import type { Demo } from './index.ts'

/** The invitations and applications that wait in the message centre. It runs after all other seeds, and marks their old notices as read. */
export function seedNotices(api: Api, { users, spaces }: Demo) {
  const { gu, wang, chen, zhao } = users
  const { industryId, regulation } = spaces.hengyue.space

  daysAgo(12, () => answerApplication(api, applyToJoin(api, chen.id, spaces.alliance.node.id), JoinAnswer.REFUSE))
  const maintenance = { templateType: 'XTXX', title: '系统维护', content: '平台将于周日 02:00 至 04:00 维护，期间无法签约和付款' } as const
  daysAgo(6, () => Object.values(users).map(({ id }) => sendNotice(api, { ...maintenance, userId: id })))
  const invitationToZhao = happened(50, () => inviteToSpace(api, gu.id, zhao.id, spaces.qiming.node.id))
  // The project is founded only to have something to invite to; it borrows industry and regulation
  // from 恒岳电气's space.
  const invitationToGu = happened(28, () => {
    const { node } = foundSpace(api, { userId: wang.id, kind: SpaceType.PROJECT, name: '昆山储能电站运维', industryId, regulation })
    return inviteToSpace(api, wang.id, gu.id, node.id)
  })
  const application = happened(2, () => applyToJoin(api, zhao.id, spaces.storage.node.id))

  // Exactly one day is the limit, for the notices of other seeds too: one stamped 28 hours ago
  // becomes read, one stamped 2 hours ago stays unread.
  for (const notice of api.world.table('notices').all()) notice.isRead = notice.createTime < Date.now() - DAY
  return { invitationToZhao, invitationToGu, application }
}
