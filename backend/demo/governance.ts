/*
 * Puts two comments on the storage space, the first with two replies and two likes, and returns
 * both.
 */
import { addComment, addReply } from '../comments/comments.ts'
import { setLiked } from '../comments/likes.ts'
import type { Api } from '../core/api.ts'
import { happened } from '../core/happened.ts'
import type { Demo } from './index.ts'

export function seedGovernance(api: Api, { spaces: { storage }, users: { gu, zhou, lin } }: Demo) {
  const thread = { scene: 'space', sourceId: storage.space.id } as const
  const payments = happened(70, () => addComment(api, thread, zhou.id, '建议单笔超过 20 万元的支出先在议事频道公示一天，再提交审批。'))
  happened(68, () => addReply(api, payments, gu.id, '同意，下次修订章程时写进去。'))
  // The last argument makes this an answer to gu, while it still belongs to zhou's comment.
  happened(66, () => addReply(api, payments, lin.id, '紧急采购能否留一个例外？', gu.id))
  // Works on the comment's id, so the comment has to exist first.
  for (const { id } of [gu, lin]) setLiked(api, id, payments.id, true)
  const reports = happened(20, () => addComment(api, thread, lin.id, '各工作单元的周报格式统一以后，对进度清楚多了 #点赞;'))
  return { opinions: { payments, reports } }
}
