/**
 * Two people work on the same records at the same time. They correct themselves and undo each other's steps, while calls are late, cut on their way,
 * or lose their answers.
 * Each has a phone, which is a copy of the app's modules, and the back end is the real one.
 *
 * Whatever can happen next waits in a list, and the next event is drawn from it: somebody taps, a request arrives, an answer comes or is lost.
 * So a seed always tells the same story. `FAULT_SEED=7 npx vitest run lastWords` tells one, and `FAULT_SEED=1-300` tells 300.
 */
import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp, reactive, watch } from 'vue'
import { RequestStatus } from '@/api/friend'
import { Role, SpaceType } from '@/api/space'
import { admit } from '../backend/circles/members'
import { unfriend } from '../backend/contacts/friends'
import { signIn } from '../backend/demo/users'
import { startServer, type Backend } from '../backend/server'
import { join } from '../backend/spaces/memberships'
import { Spaces } from '../backend/spaces/spaces'

/* The story */

let state = 0
/** A whole number from 0 to below `end`. */
function draw(end: number): number {
  state = state * 48_271 % 2_147_483_647
  return Math.floor(state / 2_147_483_647 * end)
}
const pick = <Item>(items: readonly Item[]): Item => items[draw(items.length)]!

interface Event { phone: Phone, run: () => unknown, isOnNetwork?: boolean }
/** All that can happen next. */
let events: Event[] = []
/** What has happened, to be read when something has gone wrong. */
let story: string[] = []
let faults: string[] = []

/** Waits until a person comes to act again. */
const turn = (phone: Phone) => new Promise<void>(resolve => void events.push({ phone, run: resolve }))

async function tell(people: Promise<unknown>[]) {
  let isOver = false
  const end = Promise.all(people).finally(() => { isOver = true })
  end.catch(() => {})
  while (true) {
    // Whatever the last event has started runs as far as it can. Meanwhile the phones' clock goes on, on which a failed load is repeated.
    await vi.advanceTimersByTimeAsync(200)
    for (let i = 0; i < 3; i++) await new Promise(setImmediate)
    if (isOver) return end
    const event = pick(eventsOfReader() ?? events)
    if (!event) continue
    events = events.filter(other => other !== event)
    await event.run()
  }
}

/**
 * A phone that has just read a record may be about to save it. Records are saved whole, and the back end can't tell that one has changed in between.
 * No phone can help that, so the story leaves it out.
 */
let reader: Phone | undefined
function eventsOfReader(): Event[] | undefined {
  const next = events.filter(({ phone, isOnNetwork }) => phone === reader && isOnNetwork)
  return next.length ? next : reader = undefined
}

/* What is stored */

/** A text that both can write, with all that has stood there and by whom. */
interface Place { name: string, read: () => string, history: { text: string, by?: Phone }[] }
let places: Place[] = []

function addPlace(name: string, read: () => string): Place {
  const place = { name, read, history: [{ text: read() }] }
  places.push(place)
  return place
}

function noteChanges(by: Phone) {
  for (const { name, read, history } of places) {
    const [last, text] = [history.at(-1)!, read()]
    if (text === last.text) continue
    story.push(`${by.name} stores “${text}” as ${name}`)
    if (last.by !== by && !by.seen.includes(last.text)) faults.push(`${by.name} has replaced “${last.text}”, which he has never seen, by “${text}”`)
    if (last.text === by.wishes.get(name)) faults.push(`${by.name} has replaced his own last words “${last.text}” by “${text}”`)
    history.push({ text, by })
  }
}

/* The phones */

async function openPhone(backend: Backend, name: string) {
  const login = await signIn(backend, name)
  vi.resetModules()
  vi.doMock('@/common/login', async original => ({ ...await original<object>(), getLoginInfo: () => login, getUserId: () => login.id }))
  await import('@/common/request')
  return {
    name,
    login,
    /** All that its owner has read on it. */
    seen: '',
    /** By place, what he wants to stand there. */
    wishes: new Map<string, string>(),
    ...await import('@/composables/useAction'),
    ...await import('@/composables/useEdit'),
    ...await import('@/composables/useRecord'),
    ...await import('@/platform/feedback'),
    ...await import('@/platform/navigation'),
    ...await import('@/store/contractStore'),
    ...await import('@/store/contractSaves'),
    ...await import('@/api/bulletin'),
    ...await import('@/api/friend'),
    ...await import('@/api/postComment'),
    ContractName: (await import('@/components/contract/modules/base-info-module.vue')).default,
  }
}
type Phone = Awaited<ReturnType<typeof openPhone>>

/** Each request waits for its moment, and so does its answer. */
function connectPhones({ server }: Backend, phones: readonly Phone[]) {
  interface Sent { method: 'GET' | 'POST', headers: Record<string, string>, body?: string }
  vi.stubGlobal('fetch', (url: string, { method, headers, body }: Sent) => new Promise((resolve, reject) => {
    const phone = phones.find(({ login }) => login.accessToken === headers.accessToken)
    // One of the story before may still try to load something.
    if (!phone) return
    const happen = (run: () => unknown) => void events.push({ phone, run, isOnNetwork: true })
    const fail = (how: string) => {
      story.push(`${phone.name} ${how} ${url.split('?')[0]!.split('/').at(-1)}`)
      reject(new TypeError('连接中断'))
    }
    happen(async () => {
      if (!draw(6)) return fail('doesn\'t reach')
      const { payload } = await server.inject({ method, url, headers, payload: body })
      reader = method === 'GET' ? phone : undefined
      noteChanges(phone)
      happen(() => draw(4) ? resolve({ text: async () => payload }) : fail('gets no answer from'))
    })
  }))
}

/** Answers the question whose words are to stand, which may only be asked about the words of others. */
function answerQuestions(phone: Phone) {
  watch(phone.sheet, (question) => {
    if (!question) return
    phone.seen += question.title
    const told = [...question.title!.matchAll(/「(.+?)」刚刚被他人修改为：(.*)/g)].map(([, name, text]) => ({ name: name!, text: text! }))
    const isTrue = told.length && told.every(({ name, text }) =>
      places.find(place => place.name === name)!.history.some(change => change.by && change.by !== phone && change.text.startsWith(text)))
    if (!isTrue) faults.push(`${phone.name} hears of others who weren't there: ${question.title}`)
    const choice = pick([-1, 0, 1])
    story.push(`${phone.name} reads “${question.title}” and ${['writes on', 'keeps his words', 'takes the others'][choice + 1]}`)
    void turn(phone).then(() => {
      if (choice === 1) for (const { name } of told) phone.wishes.delete(name)
      question.answer(choice)
    })
  }, { flush: 'sync' })
}

/** Opens a page in place of the one before. `setup` is its script. */
function openPage<Parts extends object>(phone: Phone, id: number, setup: () => Parts): Parts {
  const page = phone.createPageRecord('pages/mine/mine', { id: String(id) }, {})
  phone.pageStack.splice(0, 1, page)
  let parts!: Parts
  createApp({ setup: () => { parts = setup() }, render: () => null }).provide(phone.pageKey, page).mount(document.createElement('div'))
  phone.showPage(page)
  return parts
}

/** A button. A tap resolves with whether its owner is told of a success. */
function useButton(phone: Phone, act: () => unknown) {
  let isDone = false
  const { run } = phone.useAction(async () => {
    await act()
    isDone = true
  })
  return async () => {
    isDone = false
    await run()
    return isDone
  }
}

let wordCount = 0
const newWords = ({ name }: Phone) => `${name}${++wordCount}。`

/** Has something saved. Who is told of a success must find his words stored, unless he has meanwhile changed his mind or taken those of others. */
async function save(phone: Phone, { name, history }: Place, words: string, tap: () => Promise<boolean>): Promise<boolean> {
  phone.wishes.set(name, words)
  story.push(`${phone.name} saves “${words}” as ${name}`)
  const isDone = await tap()
  const wasStored = history.some(({ text }) => text === words)
  if (isDone && !wasStored && phone.wishes.get(name) === words) faults.push(`${phone.name} hears of a success, but “${words}” was never stored as ${name}`)
  return isDone
}

/* What they do */

/** Corrects a bulletin, each time on a page that he opens for it. */
async function writeBulletin(phone: Phone, id: number, title: Place, content: Place) {
  const open = () => openPage(phone, id, () => {
    const draft = reactive({ title: '', content: '' })
    const edit = phone.useEdit(draft, async () => {
      const bulletin = await phone.getBulletin({ id })
      return bulletin && { title: bulletin.title, content: bulletin.content }
    }, { names: { [title.name]: 'title', [content.name]: 'content' } })
    watch(draft, () => { phone.seen += Object.values(draft).join() }, { flush: 'sync' })
    const tap = useButton(phone, () => edit.save(changed => phone.modifyBulletin({ ...changed, id, sort: 1, spaceType: SpaceType.PROJECT })))
    return { draft, load: phone.useRecord(edit.load).reload, tap }
  })

  const saves: Promise<boolean>[] = []
  for (let visit = 0; visit < 4; visit++) {
    const { draft, load, tap } = open()
    while (!await load()) await turn(phone)
    const [place, field] = pick([[title, 'title'], [content, 'content']] as const)
    let words = ''
    let isOver = false
    while (!isOver) {
      // After a failure he may tap again as it is.
      if (draft[field] !== words || draw(2)) draft[field] = words = newWords(phone)
      await turn(phone)
      const saving = save(phone, place, words, tap)
      saves.push(saving)
      // Some don't wait for the answer, but leave the page and open it again.
      isOver = !draw(3) || await saving
    }
  }
  await Promise.all(saves)
}

/** Corrects the name of a contract in its field, again and again, also while it is being saved. */
async function writeContractName(phone: Phone, contractId: number, place: Place) {
  while (!await phone.contractStore.openContract(contractId).then(() => true, () => false)) await turn(phone)
  const module = phone.contractStore.contractObj.contractModuleList.find(({ moduleType }) => moduleType === 'BASE_INFO')!
  const view = mount(phone.ContractName as never, { props: { data: module } as never, global: { provide: { [phone.pageKey as symbol]: phone.topPage() } } })
  const field = view.get('textarea')
  // Whoever finds it closed for long looks at the contract again.
  while (field.element.disabled) await turn(phone).then(() => phone.contractStore.reload())
  const leave = async () => {
    await field.trigger('focus')
    await turn(phone)
    await field.trigger('blur')
  }
  for (let edit = 0; edit < 4; edit++) {
    phone.seen += field.element.value
    const words = newWords(phone)
    await field.setValue(words)
    await save(phone, place, words, async () => {
      await leave()
      if (draw(2)) return false
      while (!await phone.areChangesSaved()) await leave()
      return true
    })
  }
  while (!await phone.areChangesSaved()) await leave()
  view.unmount()
}

/** Comments on a post. After a failure he taps again or writes something else. */
async function comment(phone: Phone, post: { postId: number, circleId: number }, findOwn: () => string[]) {
  const draft = { content: '' }
  const { tap } = openPage(phone, post.postId, () => ({ tap: useButton(phone, () => phone.commentOnPost({ ...post, ...draft, level: 1 })) }))
  let wanted = 0
  let isAsked = false
  const stop = watch(() => phone.modals[0], (question) => {
    if (!question) return
    isAsked = true
    const isAnother = draw(2) > 0
    if (isAnother) wanted++
    void turn(phone).then(() => question.answer(isAnother))
  }, { flush: 'sync' })

  for (let round = 0; round < 3; round++) {
    const before = findOwn().length
    wanted = 1
    isAsked = false
    draft.content = ''
    let isDone = false
    while (!isDone) {
      if (!draft.content || draw(2)) draft.content = newWords(phone)
      story.push(`${phone.name} comments “${draft.content}”`)
      await turn(phone)
      const count = findOwn().length
      isDone = await tap()
      const takenBack = findOwn().slice(count).filter(text => text !== draft.content)
      if (takenBack.length) faults.push(`${phone.name} had taken “${takenBack.join()}” back before it was stored`)
    }
    const written = findOwn().slice(before)
    if (written.length !== wanted) faults.push(`${phone.name} wanted ${wanted} comments, and there are ${written.join()}`)
    if (!isAsked && written[0] !== draft.content) faults.push(`${phone.name} doesn't know that his comment reads “${written[0]}”`)
  }
  stop()
}

const ASKED = '等待答复'

/** Asks the other to be his friend, until that is what the page shows. */
async function askForFriendship(phone: Phone, friendId: number, { history }: Place) {
  const { look, tap } = openPage(phone, friendId, () => ({
    look: phone.useRecord(() => phone.getFriendRequests({ isReceive: false, current: 1, size: 50 })).reload,
    tap: useButton(phone, () => phone.applyForFriend({ friendId, remark: '' })),
  }))
  for (let round = 0; round < 4; round++) {
    await turn(phone)
    const sent = await look()
    phone.seen += history.at(-1)!.text
    if (!sent || sent.data.some(({ recvId, status }) => recvId === friendId && status === RequestStatus.PENDING)) continue
    const start = history.length - 1
    story.push(`${phone.name} asks for friendship`)
    const isDone = await tap()
    if (isDone && !history.slice(start).some(({ text }) => text === ASKED)) faults.push(`${phone.name} hears that he has asked for friendship, but hasn't`)
  }
}

/** Rejects the other's request whenever he finds one. */
async function rejectFriendship(phone: Phone, { history }: Place) {
  const { look, tap } = openPage(phone, 0, () => {
    const requests = phone.useRecord(() => phone.getFriendRequests({ isReceive: true, current: 1, size: 50 }))
    const findPending = () => requests.record.value?.data.find(({ status }) => status === RequestStatus.PENDING)
    const reject = async () => {
      const request = findPending()
      if (request) await phone.rejectRequest({ id: request.id })
    }
    return { look: requests.reload, tap: useButton(phone, reject) }
  })
  for (let round = 0; round < 5; round++) {
    await turn(phone)
    const isLoaded = await look()
    phone.seen += history.at(-1)!.text
    if (isLoaded) await tap()
  }
}

/* The test */

const [first = 1, last = first] = process.env.FAULT_SEED?.split('-').map(Number) ?? [1, 8]
const seeds = Array.from({ length: last - first + 1 }, (_, i) => first + i)
/** A story takes a second, but the first one loads the app twice, which can take long on a busy machine. */
const LONG = 180_000

beforeEach(() => {
  events = []
  story = []
  faults = []
  places = []
  reader = undefined
  wordCount = 0
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(console, 'error').mockImplementation((text, reason) => void (text === '程序错误' && faults.push(String(reason))))
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

test.each(seeds)('both find their last words and no strange ones, and each step counts once (FAULT_SEED=%i)', async (seed) => {
  state = seed
  const backend = await startServer({ port: 0 })
  const { api, demo: { users: { gu, wang }, circles, contracts } } = backend
  const { world } = api
  const phones = [await openPhone(backend, '顾明远'), await openPhone(backend, '王启明')] as const
  connectPhones(backend, phones)
  phones.forEach(answerQuestions)

  const bulletin = world.table('bulletins').all()[0]!
  const nodeId = new Spaces(api).mainNodeOf(bulletin.spaceId).id
  for (const { id: userId } of [gu, wang]) join(api, { userId, nodeId, role: Role.MANAGER })
  const title = addPlace('标题', () => bulletin.title)
  const content = addPlace('公告内容', () => bulletin.content)
  await tell(phones.map(phone => writeBulletin(phone, bulletin.id, title, content)))

  const { testingGroup } = contracts
  const name = addPlace('合同名称', () => world.table('contracts').get(testingGroup.id)!.name)
  await tell(phones.map(phone => writeContractName(phone, testingGroup.id, name)))

  for (const { id } of [gu, wang]) admit(api, circles.builders, id)
  const post = { postId: circles.posts.review.id, circleId: circles.builders.id }
  const commentsOf = ({ login }: Phone) => world.table('comments').filter(({ userId, sourceId }) => userId === login.id && sourceId === post.postId)
  await tell(phones.map(phone => comment(phone, post, () => commentsOf(phone).map(written => written.content))))

  unfriend(api, gu.id, wang.id)
  wang.isManualApprove = true
  const isAsked = () => world.table('friendRequests').filter(({ sendId, status }) => sendId === gu.id && status === RequestStatus.PENDING).length > 0
  const friendship = addPlace('好友申请', () => isAsked() ? ASKED : '没有申请')
  await tell([askForFriendship(phones[0], wang.id, friendship), rejectFriendship(phones[1], friendship)])

  await backend.close()
  expect(faults, story.join('\n')).toEqual([])
}, LONG)
