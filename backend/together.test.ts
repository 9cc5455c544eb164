// @vitest-environment node
import { afterAll, beforeAll, expect, test } from 'vitest'
import { WebSocket } from 'ws'
import { demoPeople, signIn } from './demo/users.ts'
import { startServer } from './server.ts'
import { Spaces } from './spaces/spaces.ts'

let backend: Awaited<ReturnType<typeof startServer>>
// Both tests share this one back end, so what one of them creates is still there for the next.
beforeAll(async () => { backend = await startServer({ port: 0 }) })
afterAll(() => backend.close())

/**
 * Signs a demo person in and opens his socket. Ids count from 1 and the list from 0, so id 3 is
 * demoPeople[2].
 */
async function connect(id: number) {
  const { accessToken } = await signIn(backend, demoPeople[id - 1]!.name)
  const post = async (url: string, payload: object) =>
    (await backend.server.inject({ method: 'POST', url: `/v1-zanth/${url}`, payload, headers: { accesstoken: accessToken } })).json()
  const socket = new WebSocket(`${backend.url.replace('http', 'ws')}/zanth-socket`)
  // The same array grows as frames arrive, which lets a test poll it for one that comes later.
  const frames: { cmd: number, data: { type?: number, groupId?: number } }[] = []
  // Set before the socket opens, so that no early frame is missed.
  socket.on('message', text => frames.push(JSON.parse(String(text))))
  await new Promise(resolve => socket.on('open', resolve))
  const tell = (cmd: number, data: object) => socket.send(JSON.stringify({ cmd, data }))
  tell(0, { accessToken })
  // The first frame after the login shows that the server has taken note of this socket. Without
  // the wait, a test could post before its listener is known.
  await expect.poll(() => frames.length).toBeGreaterThan(0)
  return { frames, tell, post }
}

test('two people have one talk about a thing, and both see it', async () => {
  const [asker, publisher, stranger] = await Promise.all([connect(3), connect(1), connect(6)])
  // Person 3 asks, yet the question names 6 as the sender. The lookups at the end show that 6 gets
  // no part in the talk by this.
  const question = { name: '储能项目咨询', bizType: 2000, bizId: backend.demo.industry.lead.id, bizName: '储能', recvId: 1, sendId: 6 }
  expect((await asker.post('im/group/checkTradingGroupExist', question)).data).toBeNull()
  const { data: talk } = await asker.post('im/group/createBusinessTalkAboutGroup', question)
  expect(talk).toMatchObject({ name: '储能项目咨询', bizType: 2000, sendMessage: true })
  await expect.poll(() => publisher.frames.some(({ data }) => data.type === 90 && data.groupId === talk.id)).toBe(true)

  await asker.post('im/message/group/send', { groupId: talk.id, type: 0, content: '你好' })
  // Creating the talk again gives the same id, and sendMessage turns from true to false.
  expect((await asker.post('im/group/createBusinessTalkAboutGroup', question)).data).toMatchObject({ id: talk.id, sendMessage: false })
  expect((await asker.post('im/group/checkTradingGroupExist', question)).data.id).toBe(talk.id)
  const find = async (person: typeof asker, bizTypes: number[]) =>
    (await person.post('im/group/findBusinessTalkAboutGroups', { bizTypes, userId: 1 })).data.filter(({ id }: { id: number }) => id === talk.id).length
  // The publisher finds the talk under its own type and not under another. The stranger finds
  // nothing, although his request also names user 1.
  expect([await find(publisher, [2000]), await find(publisher, [1000]), await find(stranger, [2000])]).toEqual([1, 0, 0])
  // The publisher is user 1, whom the question names as the receiver.
  expect((await publisher.post('im/group/createBusinessTalkAboutGroup', question)).message).toBe('不允许和自己聊天')
})

// After the title come the space, who gives the card, who uses it, the expected answer and the
// role the guest has afterwards. An empty role means that he is no member. No two rows share both
// space and guest, so they don't disturb each other.
test.each([
  ['a newcomer joins at once', '启明储能', 1, 6, 0, 'USER'],
  ['nobody joins by a card that an outsider has passed on', '恒岳电气', 6, 5, 1, ''],
  ['nor by one from someone who is only signing', '启明储能', 3, 4, 1, ''],
  ['nobody joins unseen where the governors decide', '临港储能电站二期建设', 1, 6, 1, ''],
  ['who is there only to sign stays so', '临港储能电站二期建设', 1, 4, 0, 'TEMPORARY_USER'],
])('%s', async (_, name, fromId, guestId, answer, role) => {
  const spaces = new Spaces(backend.api)
  const { id: spaceId } = spaces.spaces.find(space => space.name === name)!
  const { id: opeId } = spaces.nodes.find(node => node.spaceId === spaceId)!
  const [from, guest] = await Promise.all([connect(fromId), connect(guestId)])
  const { data: code } = await from.post('zanth-core-biz/app/digital-space-qr-code/create', { spaceId, opeId })
  // The call succeeds with code 1000 even where nobody joins. Only the data tells the cases apart,
  // and the role below confirms it.
  expect(await guest.post('zanth-core-biz/app/digital-space-member/qrApplyJoin', { qrCode: code.qrCode })).toMatchObject({ code: 1000, data: answer })
  expect(spaces.roleAt(guestId, opeId)).toBe(role)
})
