/*
 * Publishes six recruitments, three for positions in the alliance and three for partners of the
 * storage project, and takes two of them off the list. Replies to two of the others each yield a
 * contract, which is then signed, dissolved or left as it is. The spaces and users must be seeded
 * first, and the invitations are returned by key.
 */
import { InviteStatus, RecruitType } from '@/api/recruitInvitation'
import { dissolveContract } from '../contracts/members.ts'
import type { Api } from '../core/api.ts'
import { daysAgo } from '../core/happened.ts'
import type { Wording } from '../recruiting/records.ts'
import { publishRecruitment } from '../recruiting/recruitments.ts'
import { addReply } from '../recruiting/replies.ts'
import { signContract } from '../signing/signContract.ts'
import type { Demo } from './index.ts'

/** 顾明远 invites for the alliance and for the storage project. The replies show a contract in each state. */
export function seedRecruiting(api: Api, { users: { gu, lin, wang }, spaces: { alliance, storage, hengyue } }: Demo) {
  const offerPosition = (wording: Wording) => publishRecruitment(api, gu.id, alliance.node.id, RecruitType.ECOLOGICAL, wording)
  const seekPartner = (wording: Wording) => publishRecruitment(api, gu.id, storage.node.id, RecruitType.PARTNER, wording)
  const invitations = {
    forum: offerPosition({ name: '年度论坛志愿召集人', content: '负责年度论坛的志愿者招募、排班与现场协调。' }),
    standards: offerPosition({ name: '团体标准起草专家', content: '参与工商业储能团体标准的起草与评审。\n每季度出席一次评审会，并提交书面意见。' }),
    outreach: offerPosition({ name: '园区推广专员', content: '走访长三角的工业园区，了解用能需求，为会员企业对接储能项目。' }),
    transport: seekPartner({ name: '电池舱大件运输', business: '物流运输', content: '将 8 台电池舱从苏州运至临港现场，含吊装就位。' }),
    trading: seekPartner({ name: '电力市场交易代理', business: '售电服务', content: '代理电站参与需求响应与辅助服务市场，按收益分成。' }),
    upkeep: seekPartner({ name: '电站五年期运维合作', business: '电站运维', content: '承担电站投运后的日常巡检与故障抢修。\n须持有承装（修、试）四级及以上资质，两小时内到场。' }),
  }
  // Set on the published rows themselves. The replies below go to neither of these two.
  for (const past of [invitations.forum, invitations.transport]) past.status = InviteStatus.DELISTED

  // Both people answer on behalf of hengyue, which wang founded and lin joined.
  const entId = hengyue.node.id
  // Replied to 28 days ago and signed two days later, so the contract has to be kept between the
  // two steps.
  const signed = daysAgo(28, () => addReply(api, invitations.standards, wang, entId))
  daysAgo(26, () => signContract(api, signed))
  // Reply and dissolution share one moment. The reply of lin, eight days later, goes to the same
  // invitation and stays unsigned.
  daysAgo(20, () => dissolveContract(api, addReply(api, invitations.upkeep, wang, entId)))
  daysAgo(12, () => addReply(api, invitations.upkeep, lin, entId))
  return invitations
}
