import { afterEach, beforeEach, expect, test } from 'vitest'
import { addChannelMembers, getChannelMembers, removeChannelMembers } from '@/api/channel'
import { DiscussStatus, endDiscussion, findDiscussions, getDiscussionFiles, renameDiscussion, startDiscussion } from '@/api/discussion'
import { createDiscussionForm, createDiscussionScore, createDiscussionVote, fileScoreSheet, FormTemplate } from '@/api/discussionTool'
import { getDiscussionForm, getDiscussionScore, getScoreSheet, saveDiscussionForm } from '@/api/discussionTool'
import { getGroup, quitGroup } from '@/api/group'
import { scoreItems, toSheetScores } from '@/api/scoreTable'
import { SpaceType } from '@/api/space'
import { LockStatus } from '@/api/tool'
import { startServer, type Backend } from '../server.ts'
import { join, leave } from '../spaces/memberships.ts'
import { callAs, playStandIn, type Caller } from '../testing.ts'
import type { User } from '../users/records.ts'
import { createDiscussion } from './discussions.ts'

let backend: Backend
let gu: Caller, zhou: Caller, lin: Caller
beforeEach(async () => {
  backend = await startServer({ port: 0 })
  gu = await callAs(backend, '顾明远')
  zhou = await callAs(backend, '周雅宁')
  lin = await callAs(backend, '林嘉树')
})
afterEach(() => backend.close())

const asPeople = (...users: User[]) => users.map(({ id }) => ({ userId: id, userName: '', userAvatar: '', isManager: true }))
const atStorage = () => ({ spaceId: backend.demo.spaces.storage.space.id, opeId: backend.demo.spaces.storage.node.id, opeType: SpaceType.PROJECT })
const start = (...users: User[]) => gu(startDiscussion, { ...atStorage(), discussionName: '消防方案', opeUsers: asPeople(...users), promoterId: 0 })
const settings = (discussionId: number) => ({ discussionId, description: '', countdown: 5, countdownText: '5分钟' })

test('a discussion is started by a holder of the tool, for full members, and led by its promoter alone', async () => {
  const { users, discussions } = backend.demo
  const wang = await callAs(backend, '王启明')
  await expect(wang(startDiscussion, { ...atStorage(), discussionName: '消防方案', opeUsers: [] })).rejects.toThrow('使用权限')
  await expect(start(users.zhao)).rejects.toThrow('正式成员')

  const { id, channelId, groupId } = (await start(users.zhou))!
  const members = await zhou(getChannelMembers, { id: channelId })
  expect(members).toMatchObject([{ userId: users.gu.id, isManager: true }, { userId: users.zhou.id, isManager: false }])
  await expect(lin(getChannelMembers, { id: channelId })).rejects.toThrow('不在')
  await expect(lin(getDiscussionFiles, { discussionId: id })).rejects.toThrow('不在')
  await expect(zhou(renameDiscussion, { id, discussionName: '改名' })).rejects.toThrow('发起人')
  await expect(zhou(addChannelMembers, { id: channelId, memberList: asPeople(users.lin) })).rejects.toThrow('发起人')
  await expect(zhou(endDiscussion, { id })).rejects.toThrow('发起人')
  await expect(zhou(quitGroup, { id: groupId })).rejects.toThrow()
  await expect(gu(removeChannelMembers, { id: channelId, userIdList: [users.gu.id] })).rejects.toThrow('不能移除')

  const { pageDataResp } = await gu(findDiscussions, { ...atStorage(), discussStatus: DiscussStatus.RUNNING, current: 1, pageSize: 50 })
  expect(pageDataResp.data![0]).toMatchObject({ id, userNum: 2, lockStatus: LockStatus.OPEN })
  expect(pageDataResp.data).toContainEqual(expect.objectContaining({ id: discussions.spareParts.id, lockStatus: LockStatus.LOCKED }))

  await gu(renameDiscussion, { id, discussionName: '消防方案二稿' })
  await gu(endDiscussion, { id })
  expect(await zhou(getGroup, { id: groupId })).toMatchObject({ name: '消防方案二稿', channel: { discussStatus: DiscussStatus.ENDED } })
  await expect(gu(createDiscussionVote, { ...settings(id), voteQuestion: '通过', voteUsers: asPeople(users.gu) })).rejects.toThrow('议事已结束')
  await expect(gu(addChannelMembers, { id: channelId, memberList: asPeople(users.lin) })).rejects.toThrow('议事已结束')
})

test('a score takes one whole sheet from each invited person, and adds it up itself', async () => {
  const { users } = backend.demo
  // Her space still calls her by her real name.
  users.zhou.nickName = '小周'
  const discussion = (await start(users.zhou))!
  const ask = (...people: User[]) =>
    gu(createDiscussionScore, { ...settings(discussion.id), voteStrategyId: 0, scoreQuestion: '二稿评分', scoreUsers: asPeople(...people) })
  await expect(ask(users.gu, users.lin)).rejects.toThrow('不在该议事频道内')

  const { id, scoreList } = await ask(users.gu, users.zhou, users.zhou)
  const sheetOf = (position: number, changes = {}) => {
    const scores = toSheetScores(Object.fromEntries(scoreItems.map(({ type, options }) => [type, options.at(position)!.value])))
    return { scoreId: id, voteStrategyId: 0, scoreData: { ...scores, scoreQuestion: '', itemsUnScore: 23, evaluate: '可行', ...changes } }
  }
  await expect(zhou(fileScoreSheet, sheetOf(0, { cellScore_3_1: 5 }))).rejects.toThrow('cellScore_3_1')
  await expect(zhou(fileScoreSheet, sheetOf(0, { cellScore_5_5: undefined }))).rejects.toThrow('cellScore_5_5')
  await zhou(fileScoreSheet, sheetOf(0, { totalScore: 999 }))
  await expect(zhou(fileScoreSheet, sheetOf(-1))).rejects.toThrow('已完成评分')
  await gu(fileScoreSheet, sheetOf(-1))

  const zhousSheet = { type: 0, scoreMemberId: scoreList[1]!.id } as const
  expect(await gu(getScoreSheet, zhousSheet)).toMatchObject({ userName: '周雅宁', totalScore: 23, evaluate: '可行' })
  await expect(lin(getScoreSheet, zhousSheet)).rejects.toThrow('不在')
  playStandIn(backend, '到期事项', '二稿评分', '立即到期')
  expect(await gu(getDiscussionScore, { id })).toMatchObject({ totalVoters: 2, compositeScore: 64 })
})

test('everybody in the discussion fills in a form, but only its creator renames it', async () => {
  const discussion = (await start(backend.demo.users.zhou))!
  const draft = { fileName: '项目表', fileType: 0, fileTemplateId: FormTemplate.PROJECT_INFORMATION } as const
  const { id } = await zhou(createDiscussionForm, { ...draft, discussionId: discussion.id, fileContent: { cell_1: '周雅宁' } })

  await expect(gu(saveDiscussionForm, { ...draft, id, fileName: '改名' })).rejects.toThrow('创建人')
  await expect(gu(saveDiscussionForm, { ...draft, id, fileContent: { cell_1: '九个字的提报人姓名' } })).rejects.toThrow('cell_1')
  await expect(lin(saveDiscussionForm, { ...draft, id, fileContent: {} })).rejects.toThrow('不在')
  await gu(saveDiscussionForm, { ...draft, id, discussionId: backend.demo.discussions.gridAcceptance.id, fileContent: { cell_1: '顾明远' } })
  await zhou(saveDiscussionForm, { id, fileType: 0, fileName: '项目表二稿' })
  expect(await gu(getDiscussionForm, { id })).toMatchObject({ fileName: '项目表二稿', discussionId: discussion.id, fileContent: { cell_1: '顾明远' } })
})

test('whoever leaves the project leaves the discussions of its units, and those that he led can still be ended', async () => {
  const { api, demo: { users, spaces } } = backend
  const promoter = join(api, { userId: users.zhao.id, nodeId: spaces.storage.node.id })
  const draft = { name: '消防方案', nodeId: spaces.units.grid.id, promoterId: promoter.userId }
  const [shared, lonely] = [createDiscussion(api, { ...draft, userIds: [users.lin.id] }), createDiscussion(api, { ...draft, userIds: [] })]
  leave(api, promoter)

  expect([shared.isEnded, lonely.isEnded]).toEqual([false, true])
  expect(await lin(getChannelMembers, { id: shared.channelId })).toMatchObject([{ userId: users.lin.id, isManager: true }])
  await lin(endDiscussion, { id: shared.id })
})
