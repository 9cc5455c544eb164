import { afterEach, beforeEach, expect, test } from 'vitest'
import { JoinAnswer } from '@/api/joining'
import { ApprovalAction } from '@/api/payApproval'
import { updateTask } from '@/api/task'
import { findTodoDays, TodoDirection, TodoStatus, type TodoCode } from '@/api/todo'
import { RoleChangeType } from '@/api/vote'
import { formatDate } from '@/common/date'
import { decide } from '../payments/approvals.ts'
import { completeAttempt, runningAttempt } from '../payments/paying.ts'
import { confirmRefund, getRefund } from '../payments/refunds.ts'
import { startServer, type Backend } from '../server.ts'
import { backToEditing } from '../signing/confirmations.ts'
import { submitForSigning } from '../signing/provider.ts'
import { answerInvitation, inviteToSpace } from '../spaces/joining.ts'
import { Spaces } from '../spaces/spaces.ts'
import { removeTask } from '../tasks/tasks.ts'
import { callAs, playStandIn } from '../testing.ts'
import { changeRole } from '../votes/roleChanges.ts'
import type { Todo } from './records.ts'

let backend: Backend
let api: Backend['api']
let demo: Backend['demo']

beforeEach(async () => {
  // Port 0 lets the system choose a free port, so servers of parallel test runs don't collide.
  backend = await startServer({ port: 0 });
  ({ api, demo } = backend)
})
afterEach(() => backend.close())

const openTodos = () => api.world.table('todos').filter(({ isDone }) => !isDone)

/**
 * Ends the deadlines at once, without waiting or faking a clock. Matters that are closed by their
 * deadline take this as their way to end.
 */
function letTimeRunOut() {
  for (const deadline of api.deadlines.all()) api.deadlines.end(deadline)
}

/** In this project the governors vote, so a plain member has no say in his own removal. */
function propose(type: RoleChangeType, person: 'lin' | 'zhou') {
  // Settles what the demo world still has running, so that the to-do found afterwards stems from
  // this proposal and not from an earlier vote.
  letTimeRunOut()
  changeRole(api, new Spaces(api).memberAt(demo.users[person].id, demo.settings.harbour.node.id)!, type, demo.users.gu.id)
}

function openSigning() {
  submitForSigning(api, demo.contracts.fireSafety)
  playStandIn(backend, '电子签章服务商', demo.contracts.fireSafety.name, '受理')
}

/**
 * Ends the application by a side road: the applicant is invited to the same node and agrees, so
 * nobody answers the application itself.
 */
function inviteApplicant() {
  const { userId, nodeId } = demo.notices.application
  answerInvitation(api, inviteToSpace(api, demo.users.gu.id, userId, nodeId), JoinAnswer.AGREE)
}

/** Without `begin` the demo world holds the matter. `about` tells it from the others of its kind. */
interface Matter { begin?: () => void, about?: () => string, end: (todo: Todo) => void }

const matters: Record<TodoCode, Matter> = {
  TSEXP: { about: () => demo.tasks.patrol.taskName, end: () => removeTask(api, demo.tasks.patrol) },
  TSIVP: { about: () => demo.tasks.inspection.taskName, end: () => removeTask(api, demo.tasks.inspection) },
  KJSZXG: { end: letTimeRunOut },
  TPYISH: { end: letTimeRunOut },
  PFFQYS: { end: letTimeRunOut },
  TPZLR: { end: letTimeRunOut },
  YCTPZLR: { begin: () => propose(RoleChangeType.DISMISS, 'zhou'), end: letTimeRunOut },
  TPAYCKJ: { begin: () => propose(RoleChangeType.REMOVE, 'lin'), end: letTimeRunOut },
  TPBYCJK: { begin: () => propose(RoleChangeType.REMOVE, 'lin'), end: letTimeRunOut },
  SQJEKJ: { about: () => demo.spaces.storage.space.name, end: inviteApplicant },
  QYSHXG: { end: letTimeRunOut },
  HYDQR: { about: () => demo.contracts.trainer.name, end: () => backToEditing(api, demo.contracts.trainer) },
  HYDSC: { about: () => demo.contracts.fireSafety.name, end: openSigning },
  THDQZ: { begin: openSigning, end: letTimeRunOut },
  SPFKSQ: { about: () => demo.payments.inApproval.title, end: () => decide(api, demo.users.gu, demo.payments.inApproval, ApprovalAction.AGREE) },
  PAYQR: { about: () => demo.payments.paying.title, end: () => completeAttempt(api, runningAttempt(api, demo.payments.paying)!) },
  PAYTK: { end: ({ businessGroup }) => confirmRefund(api, demo.users.wang, getRefund(api, businessGroup)) },
}

test.each(Object.entries(matters))('%s arises from its matter and ends with it for everyone', (code, { begin, about, end }) => {
  begin?.()
  // Several matters can share a code, so `about` picks one by the name in its text. Without it,
  // the first open to-do of the code will do.
  const todo = openTodos().find(open => open.code === code && open.content.includes(about?.() ?? ''))!
  expect(todo).toBeDefined()
  end(todo)
  // Compares by matter, not by person or code, so a to-do left with anyone else who was asked
  // fails the test. It makes no difference whether the to-do was marked done or removed.
  expect(openTodos().filter(({ businessGroup }) => businessGroup === todo.businessGroup)).toEqual([])
})

/**
 * Asks for the first page of days in the later direction, as the user whose approval the test
 * below is about.
 */
async function findFirstDays(spaceId: number, status: TodoStatus) {
  const gu = await callAs(backend, '顾明远')
  return (await gu(findTodoDays, { spaceId, status, categoryId: null, type: TodoDirection.LATER, current: 1 }))!.data!
}

test('an approval that has waited for days stands on today, and stays there when it is given', async () => {
  const { inApproval } = demo.payments
  // Yields the date of the day that lists this payment's approval, or undefined if none does,
  // which then fails the comparison with today.
  async function findDay(status: TodoStatus) {
    const days = await findFirstDays(demo.spaces.qiming.space.id, status)
    return days.find(({ taskList }) => taskList.some(({ templateType, content }) => templateType === 'SPFKSQ' && content.includes(inApproval.title)))?.expDate
  }
  expect(await findDay(TodoStatus.PENDING)).toBe(formatDate(Date.now()))
  // Agreeing moves the to-do from the pending list to the done one, so the same search is repeated
  // with the other status.
  decide(api, demo.users.gu, inApproval, ApprovalAction.AGREE)
  expect(await findDay(TodoStatus.DONE)).toBe(formatDate(Date.now()))
})

test('a task’s to-do follows its name', async () => {
  const { id } = demo.tasks.patrol
  // The first await signs the user in, the second waits for the renaming, so the table is read
  // after the change.
  await (await callAs(backend, '顾明远'))(updateTask, { id, taskName: '检查脚手架' })
  // The whole sentence is compared, which shows that the open to-do's text was rewritten with the
  // new name.
  expect(openTodos().find(({ businessGroup }) => businessGroup === id)!.content).toBe('任务「检查脚手架」由您执行')
})
