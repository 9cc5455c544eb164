import { get, path } from '@/common/request'

/** A question on which chosen members say yes or no: a change of a space's settings, of someone's role, a matter of a discussion. */
export interface Vote {
  id: number
  /** 0 running. Any other has ended. */
  voteStatus: number
  createTime: string
  expireTime: string
  supportCount: number
  opposeCount: number
  totalVoters: number
}

export const getVote = (id: number | string) => get<Vote>(path`/v1-zanth/zanth-core-biz/vote/get/${id}`)
