import { afterAll, expect, test } from 'vitest'
import { DeleteAs, deleteSpaceComment, findMotions, findOpinions, findReplies, getMotion, postOpinion } from '@/api/sharedGovernance'
import { RoleChangeType, VoteStatus } from '@/api/vote'
import { startServer } from '../server.ts'
import { Spaces } from '../spaces/spaces.ts'
import { callAs } from '../testing.ts'
import { changeRole } from '../votes/roleChanges.ts'
import { endVote } from '../votes/votes.ts'

const backend = await startServer({ port: 0 })
afterAll(backend.close)
const { api, demo } = backend
const [governor, member, outsider] = await Promise.all([callAs(backend, '顾明远'), callAs(backend, '林嘉树'), callAs(backend, '赵一航')])

test('a motion follows its vote, and a passed one leaves a record', async () => {
  const { space, node } = demo.settings.harbour
  const newest = async () => (await governor(findMotions, { spaceId: space.id, current: 1, pageSize: 2 })).data.map(({ motionType }) => motionType)
  const vote = changeRole(api, new Spaces(api).memberAt(demo.users.zhou.id, node.id)!, RoleChangeType.DISMISS, demo.users.gu.id)!
  expect((await newest())[0]).toBe(41)
  endVote(api, vote, VoteStatus.PASSED)
  expect(await newest()).toEqual([40, 42])
  await expect(outsider(getMotion, { id: vote.matterId })).rejects.toThrow('不在该数字空间')
})

test('only members read and write opinions, and only a governor deletes another\'s, with its replies', async () => {
  const place = { sceneCode: 'space', sourceId: demo.spaces.storage.space.id } as const
  const { id } = demo.governance.opinions.payments
  await expect(outsider(findReplies, { ...place, parentCommentId: id, current: 1 })).rejects.toThrow('不在该数字空间')
  await expect(outsider(postOpinion, { ...place, topicType: 0, topicId: place.sourceId, level: 1, content: '路过' })).rejects.toThrow('不在该数字空间')

  const deletion = { spaceId: place.sourceId, commentId: id, identityType: DeleteAs.ADMINISTRATOR }
  await expect(member(deleteSpaceComment, deletion)).rejects.toThrow('治理人')
  await governor(deleteSpaceComment, deletion)
  const { stats } = await member(findOpinions, { ...place, current: 1, level: 1, statsLevel: 'level1' })
  expect(stats).toEqual({ participantCount: 1, totalCommentCount: 1 })
  expect(api.world.table('comments').filter(({ parentId }) => parentId === id)).toEqual([])
})
