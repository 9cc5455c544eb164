import { findMotions, getMotion, getMotionOfVote } from '@/api/sharedGovernance'
import { pageOf, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { Spaces } from '../spaces/spaces.ts'
import type { User } from '../users/records.ts'
import { motionsOf } from './motions.ts'

export function motionCalls(api: Api): void {
  const { world } = api
  const spaces = new Spaces(api)

  function findReadable(user: User, spaceId: number) {
    spaces.mustBeFormal(user, spaceId)
    return motionsOf(api, spaceId)
  }

  function getDetail(user: User, id: number | undefined) {
    const matter = world.table('roleChanges').get(id) ?? world.table('settingsChanges').get(id)
    if (!matter) throw new Refusal('该动态不存在')
    return findReadable(user, matter.spaceId).find(motion => motion.id === id)!
  }

  api.answer(findMotions, { spaceId: read.id, ...read.paging }, (user, { spaceId, ...paging }) => pageOf(findReadable(user, spaceId), paging))
  api.answer(getMotion, { id: read.id }, (user, { id }) => getDetail(user, id))
  // A to-do names the stage at which the motion arose, and the vote may have ended since.
  api.answer(getMotionOfVote, { voteId: read.id }, (user, { voteId }) => getDetail(user, world.table('votes').get(voteId)?.matterId))
}
