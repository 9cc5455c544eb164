/** What an invitation asks and tells, for `<question-dialog>`. */
import type { InviteIdentity } from '@/store/inviteStore'
import type { Question } from '../kit/question-dialog.vue'

const PLANE = '/static/chat/trancsion_dia@2x.png'
/**
 * Gets embedded in longer sentences, so it has no closing punctuation of its own.
 */
const OUTSIDER = '若邀请他将会收到合约签订消息，确定入席后即可参与签约'
const AS_AGENT = '确认选择此用户作为签约代表并向其发出邀请?'

const ask = (title: string, note?: string): Question => ({ icon: '/static/did/sucsess-icon.png', title, note, confirmText: '确认', cancelText: '取消' })
const notFound = (note: string): Question => ({ icon: '/static/basic/noPage.png', title: '没有找到…', note, confirmText: '知道了' })

/**
 * Depends on the inviter's side: an AGENT of PARTY_A gets 上级, an AGENT of PARTY_B gets 下级 before
 * the contract and 受任方 once `isPostContract` is set. Everyone else gets 受任方.
 */
function getPartyWord({ userTag, partyType, isPostContract }: InviteIdentity): string {
  if (userTag === 'AGENT' && partyType === 'PARTY_A') return '上级'
  return userTag === 'AGENT' && partyType === 'PARTY_B' && !isPostContract ? '下级' : '受任方'
}

export const inviteQuestions = {
  members: ask('确认已选成员并向其发出签约频道加入邀请?'),
  successor: ask('是否确认邀请该用户代替你成为新的签约代表?', '对方同意后您将被移出该签约频道'),
  // For someone outside the enterprise the text first says so, then what the invitation leads to,
  // and ends with the same question that a member's dialog asks.
  enterpriseAgent: (isMember: boolean) => ask(isMember ? AS_AGENT : `乙方代表暂未加入您的企业，${OUTSIDER}。${AS_AGENT}`),
  organisationAgent(isMember: boolean, identity: InviteIdentity) {
    const party = getPartyWord(identity)
    return ask(isMember ? `确认选择此用户作为${party}代表并向其发出邀请?` : `${party}代表暂未加入您的组织，${OUTSIDER}。${AS_AGENT}`)
  },
  // Built without `ask`, because its icon and both button texts differ from the defaults there.
  outsider: (kind: '企业' | '组织'): Question => ({ icon: PLANE, title: `他暂未加入您的${kind}，${OUTSIDER}`, confirmText: '确定选择', cancelText: '返回重新选择' }),
}

/**
 * `satisfies` checks each notice against `Question` and still keeps the exact keys, so a misspelt
 * notice name fails to compile.
 */
export const inviteNotices = {
  sent: { icon: PLANE, title: '邀请已发出，等待对方接受邀请', confirmText: '知道了' },
  sentToProject: { icon: PLANE, title: '项目加入邀请已发送', confirmText: '返回' },
  offline: { icon: '/static/basic/noInternet.png', title: '网络不好，是否继续？', confirmText: '重新扫描', cancelText: '取消' },
  notPersonalCard: notFound('您当前扫描的二维码非个人数字名片'),
  unknownCode: notFound('您当前扫描的二维码没有找到对应的空间或名片'),
} satisfies Record<string, Question>
