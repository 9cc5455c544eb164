/*
 * Checks against a running backend how to-dos and their notices change together. The tests raise,
 * settle, update and end a matter directly through backend.api, then read the outcome through the
 * public calls as a particular person, so that what is checked is what that person would see.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { BusinessStatus, getSystemMessages, NoticeStatus } from '@/api/notice'
import { getSpaceTodos } from '@/api/todo'
import { startServer, type Backend } from '../server.ts'
import { callAs } from '../testing.ts'
import { endMatter, settleMatter, updateMatter } from './notices.ts'
import { raiseTodo } from './todos.ts'

const [gu, zhou] = [1, 2]
const spaceId = 7
/**
 * All to-dos raised here share this group, which ties them into one matter and lets whatWaitsFor
 * pick out their notices.
 */
const businessGroup = 8
const task = { spaceId, businessGroup, title: '任务', content: '到货检验', contentData: { id: businessGroup, taskLevel: 3, taskType: 3 } }

let backend: Backend
// Each test gets a backend of its own, so counts start afresh. Port 0 lets the system choose a
// free port.
beforeEach(async () => { backend = await startServer({ port: 0 }) })
afterEach(() => backend.close())

async function whatWaitsFor(name: string) {
  const person = await callAs(backend, name)
  const { taskCount, unCheckCount, expTaskCount } = (await person(getSpaceTodos, { spaceId }))!
  const { data } = await person(getSystemMessages, { categoryId: 1, current: 1 })
  const notices = data.filter(notice => notice.businessGroup === businessGroup).map(notice => [notice.templateType, notice.businessStatus, notice.status])
  return { counts: [taskCount, unCheckCount, expTaskCount], notices }
}

test('an answer settles one person\'s to-do and notice, and the end voids the others', async () => {
  raiseTodo(backend.api, { ...task, code: 'TSEXP', userIds: [gu, zhou] })
  // The first to-do is still open for this user, so raiseTodo skips the repeat and the count below
  // stays at 1.
  raiseTodo(backend.api, { ...task, code: 'TSEXP', userIds: [gu] })
  expect(await whatWaitsFor('顾明远')).toEqual({ counts: [1, 0, 0], notices: [['TSSWP', BusinessStatus.PENDING, NoticeStatus.OPEN]] })

  settleMatter(backend.api, businessGroup, { userId: gu, answer: BusinessStatus.REFUSED })
  expect((await whatWaitsFor('周雅宁')).counts).toEqual([1, 0, 0])
  endMatter(backend.api, businessGroup)
  // The answered notice keeps its answer and stays open, while the unanswered one below becomes
  // void.
  expect(await whatWaitsFor('顾明远')).toEqual({ counts: [0, 0, 0], notices: [['TSSWP', BusinessStatus.REFUSED, NoticeStatus.OPEN]] })
  expect(await whatWaitsFor('周雅宁')).toEqual({ counts: [0, 0, 0], notices: [['TSSWP', BusinessStatus.PENDING, NoticeStatus.VOID]] })
})

test('the kinds of one matter are settled apart, and an overdue to-do is counted only as overdue', async () => {
  raiseTodo(backend.api, { ...task, code: 'TSEXP', userIds: [gu] })
  raiseTodo(backend.api, { ...task, code: 'TSIVP', userIds: [gu] })
  settleMatter(backend.api, businessGroup, { code: 'TSEXP' })
  // A deadline one millisecond ago makes the remaining check overdue, so it moves from
  // unCheckCount to expTaskCount. The settled task is done and counts nowhere.
  updateMatter(backend.api, businessGroup, { expTime: Date.now() - 1 })
  expect(await whatWaitsFor('顾明远')).toEqual({
    counts: [0, 0, 1],
    notices: [['TSSIP', BusinessStatus.PENDING, NoticeStatus.OPEN], ['TSSWP', BusinessStatus.AGREED, NoticeStatus.OPEN]],
  })
})
