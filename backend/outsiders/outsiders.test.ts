/**
 * Every declared call is tried by outsiders on records of the demo world, or is listed as needing no such trial.
 * The same input must work for an insider, so a trial can't pass by being malformed.
 */
import { afterAll, afterEach, expect, test, vi } from 'vitest'
import type { Call } from '@/common/call'
import { Refusal } from '../core/answers.ts'
import { startServer } from '../server.ts'
import { callWith, withRequestId, type Caller } from '../testing.ts'
import { openLogin } from '../users/logins.ts'
import type { User } from '../users/records.ts'
import { businessTrials } from './businessTrials.ts'
import { chatTrials } from './chatTrials.ts'
import { circleTrials } from './circleTrials.ts'
import { contractTrials } from './contractTrials.ts'
import { governanceTrials } from './governanceTrials.ts'
import { moneyTrials } from './moneyTrials.ts'
import { aboutOwnRecords, freelyRepeated, openToAll, withoutLogin } from './openCalls.ts'
import { addOutsiders } from './outsiders.ts'
import { ownTrials } from './ownTrials.ts'
import { Snapshot } from './snapshot.ts'
import { spaceTrials } from './spaceTrials.ts'
import { taskTrials } from './taskTrials.ts'
import type { Person, Scene, Trial } from './trial.ts'

/**
 * Port 0 lets the system choose a free port, so that this server doesn't collide with another one.
 * The server has to be up before the trials are listed, since they take their ids from its demo
 * world.
 */
const backend = await startServer({ port: 0 })
afterAll(backend.close)
const { api, demo } = backend

/**
 * Opens a login directly in the back end, without a password or a code, and binds the caller to
 * its token.
 */
const signIn = (user: User) => callWith(backend, openLogin(api, user).accessToken)
const as = Object.fromEntries(Object.entries(demo.users).map(([name, user]) => [name, signIn(user)])) as Scene['as']
/**
 * The outsiders must join before the snapshot below is taken. Otherwise the first restore would
 * remove them together with their logins.
 */
const outsiders = addOutsiders(api, demo).map(({ user, decoys }) => ({ name: user.nickName, caller: signIn(user), decoys }))

const tables = [spaceTrials, governanceTrials, chatTrials, contractTrials, taskTrials, moneyTrials, businessTrials, circleTrials]
const trials = tables.flatMap(table => table({ api, demo, as }))
/**
 * These are kept apart from the other trials because they are only sent twice, and no outsider
 * tries them.
 */
const own = ownTrials({ api, demo, as })

/**
 * Every test returns to this state. Whatever the logins, the outsiders and the building of the
 * tables have added is part of it and stays.
 */
const start = new Snapshot(api.world)
// A repeat may renew the time of a change.
vi.useFakeTimers({ toFake: ['Date'] })
afterEach(() => {
  vi.restoreAllMocks()
  start.restore()
})

const nameOf = ({ method, address }: Call<never, unknown>) => `${method} ${address}`
/**
 * Looks into nested values, because a bare frame tells nothing. `{ total: 0, list: [] }` is empty,
 * while `{ list: [{ id: 7 }] }` is not. A refused call has learnt undefined, which is empty too.
 */
const isEmpty = (value: unknown): boolean => !value || (typeof value === 'object' && Object.values(value).every(isEmpty))

/** The fields in which the app names who is acting. An outsider puts the insider there. */
const actorFields = ['userId', 'sendId', 'occupantId', 'optUserId', 'promoterId', 'approvalUserId', 'payerUser']

function findAttackers({ insider, notFor = [] }: Trial, input: object) {
  const disguise = Object.fromEntries(actorFields.map(field => [field, demo.users[insider].id]))
  // The order of the spreads matters: the real input comes last and wins, so the disguise and the
  // decoys only fill fields that it lacks. With `{ id: 5 }` the outsider adds the insider's id as
  // `userId`, but still asks for 5. An array is sent unchanged, as spreading would turn it into an
  // object.
  const fromOutside = outsiders.map(({ name, caller, decoys }) =>
    ({ name, caller, input: decoys && !Array.isArray(input) ? { ...disguise, ...decoys, ...input } : input }))
  // These people are known in the demo world and get no disguise. They send the insider's input,
  // changed only where their entry says so.
  const fromInside = notFor.map((entry) => {
    const [name, changes]: [Person, object?] = Array.isArray(entry) ? entry : [entry]
    return { name, caller: as[name], input: changes ? { ...input, ...changes } : input }
  })
  return [...fromOutside, ...fromInside]
}

/** What someone learns by a call, or why it is refused. */
async function send(caller: Caller, { call, secret }: Trial, input: object): Promise<{ learnt?: unknown, refusal?: string }> {
  try {
    // `secret` picks the part that matters, and only if there is an answer at all. What it leaves
    // out may be seen by outsiders.
    const answer = await caller(call as Call<object, never>, input)
    return { learnt: answer && secret ? secret(answer) : answer }
  }
  catch (error) {
    // An error in the back end is no refusal by rules.
    if (error instanceof Refusal && error.code !== 500) return { refusal: error.message }
    throw error
  }
}

/** These grow with every request, or with each time that somebody is told of the same thing. */
const alwaysGrowing = ['keptAnswers', 'notices']

/** Whoever sends a call again after a lost answer must get the same answer, and nothing may happen twice. */
async function sendTwice(caller: Caller, trial: Trial, input: object) {
  // Both sendings carry the same request id, as when the app asks again because the answer got
  // lost.
  const asSent = trial.call.isOnce ? { ...trial, call: withRequestId(trial.call, 'lost') } : trial
  const first = await send(caller, asSent, input)
  // Taken after the first sending, so that only the effects of the repeat are compared.
  const before = new Snapshot(api.world)
  const second = await send(caller, asSent, input)
  if (!trial.repeatDiffers) expect([second, before.findChanged()], 'the outcome of a repeat').toEqual([first, []])
  // A new request id means that the user wants it again, so a kept answer can't hide a second
  // record. The outcome isn't looked at, since a refusal is fine here, but no table may grow
  // except the two above.
  if (trial.call.isOnce && !trial.call.isNew) {
    await send(caller, { ...trial, call: withRequestId(trial.call, 'meant anew') }, input)
    expect(before.findGrown().filter(name => !alwaysGrowing.includes(name)), 'the new records of a call that isn\'t declared with `postNew`').toEqual([])
  }
  return first
}

test.each(trials.map(trial => [nameOf(trial.call), trial] as const))('%s', async (_, trial) => {
  // The preparation comes before the snapshot and the spy, so neither its changes nor its messages
  // are blamed on an outsider.
  const input = await trial.prepare() as object
  const before = new Snapshot(api.world)
  const sendFrame = vi.spyOn(api.hub, 'send')

  for (const attacker of findAttackers(trial, input)) {
    const { learnt, refusal = '' } = await send(attacker.caller, trial, attacker.input)
    expect(learnt, `what ${attacker.name} learns`).toSatisfy(isEmpty)
    // A complaint about the input would show that it was malformed, not that a rule kept the
    // outsider out. If even the insider is to be refused, an outsider must not hear the insider's
    // message either.
    expect(refusal, `what ${attacker.name} hears`).not.toMatch(trial.insiderHears ?? '请求参数有误')
  }
  // Checked before the insider's turn, because he may well change tables and send messages.
  expect(before.findChanged(), 'the tables that outsiders have changed').toEqual([])
  expect(sendFrame).not.toHaveBeenCalled()

  const { learnt, refusal } = await sendTwice(as[trial.insider], trial, input)
  expect(refusal, 'what the insider hears').toBe(trial.insiderHears)
  // An insider for whom nothing happens would make the trial worthless, since the outsiders'
  // silence would then prove nothing. An expected refusal, a non-empty answer or a changed table
  // will do.
  expect(!!refusal || !isEmpty(learnt) || before.findChanged().length > 0, 'the insider has learnt or changed something').toBe(true)
})

test.each(own.map(trial => [nameOf(trial.call), trial] as const))('%s is sent twice', async (_, trial) => {
  const { refusal } = await sendTwice(as[trial.insider], trial, await trial.prepare() as object)
  expect(refusal).toBeUndefined()
})

test('every call is tried by outsiders, or is listed as open to all or as about the caller\'s own records', () => {
  const sorted = new Set([...trials.map(({ call }) => call), ...withoutLogin, ...openToAll, ...aboutOwnRecords])
  // Goes by what the server really answers, so a newly added call fails here by name until
  // somebody has sorted it.
  expect([...api.answered].filter(call => !sorted.has(call)).map(nameOf)).toEqual([])
})

test('every call that does more than ask is sent twice, or is listed as freely repeated', () => {
  const modules = import.meta.glob<Record<string, unknown>>(['../../src/api/**/*.ts', '!**/*.test.ts'], { eager: true })
  const known = new Set<unknown>([...trials.map(({ call }) => call), ...own.map(({ call }) => call), ...freelyRepeated])
  // Reading calls are recognised by the exported name, with a capital after the verb: `getVote` is
  // passed over, while `castVote` must be tried or listed. A call that changes something must
  // therefore not be named like a question.
  const isForgotten = ([name, value]: [string, unknown]) =>
    api.answered.has(value as Call<never, unknown>) && !known.has(value) && !/^(get|find|list|search|check|has|is|pull|ocr)[A-Z]/.test(name)
  expect(Object.values(modules).flatMap(module => Object.entries(module).filter(isForgotten).map(([name]) => name))).toEqual([])
})

test('only the listed calls are answered without a login', async () => {
  const nobody = callWith(backend, '')
  const answered = []
  for (const call of [...api.answered].filter(call => !withoutLogin.includes(call))) {
    // Fills each parameter of the address with 1, so `/a/:id/b/:kind` gets `{ id: 1, kind: 1 }`.
    // Nothing else is sent, so the login must be checked before the input is.
    const placeholders = Object.fromEntries([...call.address.matchAll(/:(\w+)/g)].map(([, name]) => [name, 1]))
    const outcome = await nobody(call as Call<object, unknown>, placeholders).catch((refusal: Refusal) => refusal.message)
    // Any other outcome counts as answered, even a refusal for another reason.
    if (outcome !== '登录已失效，请重新登录') answered.push(nameOf(call))
  }
  expect(answered).toEqual([])
})

test('uploading needs a login, and nobody can list what was uploaded', async () => {
  for (const kind of ['file', 'image', 'video']) {
    expect((await backend.server.inject({ method: 'POST', url: `/v1-zanth/im/${kind}/upload` })).json().message).toContain('重新登录')
  }
  expect((await backend.server.inject('/files/')).json()).toMatchObject({ data: null })
})
