import type { Page } from '@playwright/test'
import { createGroup, enterGroup, postMessage } from '../../backend/chats/groups'
import { openTalk } from '../../backend/chats/talks'
import { findContractMember } from '../../backend/contracts/contracts'
import { dissolveContract, removeMember } from '../../backend/contracts/members'
import { signIn } from '../../backend/demo/users'
import { sendNotice } from '../../backend/notices/notices'
import { callAs } from '../../backend/testing'
import { markPrivateChatRead } from '../../src/api/message'
import { TalkType } from '../../src/api/talk'
import { chooseFiles, signInByPassword } from '../actions'
import { addressOf, expect, restart, test, untilAnswered, untilStarted } from '../world'

/** The visible page. Pages below it stay in the document. */
const top = (phone: Page) => phone.locator('.page:visible')

async function send(phone: Page, text: string) {
  await top(phone).getByLabel('发送消息').fill(text)
  await top(phone).getByRole('button', { name: '发送', exact: true }).click()
}

async function openChat(phone: Page, name: string) {
  await phone.getByRole('heading', { name }).first().click()
  await expect(phone.getByLabel('发送消息')).toBeVisible()
}

/** A chat's row in the list. */
const rowOf = (phone: Page, name: string) => top(phone).locator('.van-swipe-cell').filter({ has: phone.getByRole('heading', { name }) })

const hold = (phone: Page, text: string) => top(phone).getByText(text, { exact: true }).click({ delay: 700 })

test('two people talk: each sees at once what the other says, reads and takes back', async ({ openAs }) => {
  const gu = await openAs('顾明远', 'pages/chat/chat')
  const zhou = await openAs('周雅宁', 'pages/chat/chat')
  await openChat(gu, '周雅宁')
  await send(gu, '<b>三点</b>开会 #微笑; www.example.com')
  await expect(gu.getByLabel('发送消息')).toBeFocused()
  await expect(top(gu).locator('article').filter({ hasText: '<b>三点</b>开会' })).toContainText('未读')

  await expect(zhou.getByText('<b>三点</b>开会')).toBeVisible()
  await openChat(zhou, '顾明远')
  const message = top(zhou).locator('article').filter({ hasText: '<b>三点</b>开会' })
  await expect(message.getByAltText('#微笑;')).toBeVisible()
  await expect(message.getByRole('link')).toHaveAttribute('href', 'http://www.example.com')
  await expect(gu.getByText('未读')).toHaveCount(0)

  await send(zhou, '改到四点')
  await hold(zhou, '改到四点')
  await zhou.getByRole('menuitem', { name: '撤回' }).click()
  await expect(gu.getByText('对方撤回了一条消息').or(gu.getByText('周雅宁撤回了一条消息'))).toBeVisible()
  await expect(top(gu).getByText('改到四点')).toHaveCount(0)
})

test('what is half written in a chat waits there, also for somebody whose login has ended, and goes when it is sent', async ({ openAs, backend }) => {
  const phone = await openAs('顾明远', 'pages/chat/chat')
  await openChat(phone, '储能项目周会')
  const field = () => top(phone).getByLabel('发送消息')
  await field().pressSequentially('@')
  await phone.getByRole('dialog').getByText('林嘉树').click()
  await field().pressSequentially('三点')
  await phone.goBack()
  await openChat(phone, '储能项目周会')
  await expect(field()).toHaveText('@林嘉树 三点')

  // A third device ends the oldest login.
  for (let i = 0; i < 2; i++) await signIn(backend, '顾明远')
  await phone.getByRole('button', { name: '确定' }).click()
  await signInByPassword(phone, '13800000001')
  await expect(phone.getByRole('button', { name: '智能制造' })).toBeVisible()
  await phone.goto(addressOf('pages/chat/chat'))
  await openChat(phone, '储能项目周会')
  await expect(field()).toHaveText('@林嘉树 三点')
  const sent = phone.waitForRequest('**/im/message/group/send')
  await top(phone).getByRole('button', { name: '发送', exact: true }).click()
  expect((await sent).postDataJSON()).toMatchObject({ content: '@林嘉树 三点', atUserIds: [3] })
  await restart(phone)
  await expect(top(phone).getByText('@林嘉树 三点')).toBeVisible()
  await expect(field()).toHaveText('')
})

test('a message that fails stays, and a tap sends it once', async ({ openAs, backend }) => {
  const phone = await openAs('顾明远', 'pages/chat/chat')
  await openChat(phone, '周雅宁')
  const calls = '**/im/message/private/send'
  await phone.route(calls, route => route.abort())
  await send(phone, '请查收报价单')
  const again = phone.getByLabel('重新发送')
  await again.waitFor()
  // The failed message survives a restart.
  await restart(phone)
  await again.waitFor()
  await phone.unroute(calls)
  await again.dblclick()
  await expect(phone.locator('article').filter({ hasText: '请查收报价单' })).toHaveText([/未读/])
  await expect(again).toHaveCount(0)
  await untilAnswered(phone)
  const sent = backend.api.world.table('messages').filter(({ content }) => content === '请查收报价单')
  expect(sent).toHaveLength(1)
})

test('failed messages of two tabs are both kept, mark their chat in the list, and can be removed', async ({ openAs }) => {
  const phone = await openAs('顾明远', 'pages/chat/chat')
  await openChat(phone, '周雅宁')
  const secondTab = await phone.context().newPage()
  await untilStarted(secondTab, () => secondTab.goto(addressOf('pages/chat/chat')))
  await openChat(secondTab, '周雅宁')
  await phone.context().route('**/im/message/private/send', route => route.abort())
  for (const [tab, text] of [[phone, '第一个窗口'], [secondTab, '第二个窗口']] as const) {
    await send(tab, text)
    await tab.getByLabel('重新发送').waitFor()
  }

  await phone.goto(addressOf('pages/chat/chat'))
  await restart(phone)
  await expect(top(phone).locator('article').filter({ hasText: '[发送失败]' })).toContainText('第二个窗口')
  await openChat(phone, '周雅宁')
  await expect(top(phone).getByLabel('重新发送')).toHaveCount(2)
  await hold(phone, '第一个窗口')
  await phone.getByRole('menuitem', { name: '删除' }).click()
  await expect(top(phone).getByText('第一个窗口')).toHaveCount(0)
})

test('what is read or removed in one tab is not written back by another', async ({ openAs, backend: { api, demo } }) => {
  const phone = await openAs('顾明远', 'pages/chat/chat')
  const secondTab = await phone.context().newPage()
  await untilStarted(secondTab, () => secondTab.goto(addressOf('pages/chat/chat')))
  postMessage(api, { groupId: demo.chats.weeklyMeeting.id, sendId: demo.users.zhou.id, content: '会议改到三点' })
  for (const tab of [phone, secondTab]) await expect(rowOf(tab, '储能项目周会')).toContainText('会议改到三点')
  await expect(rowOf(secondTab, '储能项目周会').locator('.van-badge')).toBeVisible()

  // Without the read call, the back end can't be the one that tells the second tab.
  await phone.context().route('**/readedByGroupIds', route => route.abort())
  await rowOf(phone, '周雅宁').getByRole('button', { name: '删除该聊天' }).dispatchEvent('click')
  await openChat(phone, '储能项目周会')
  await expect(rowOf(secondTab, '储能项目周会').locator('.van-badge')).toHaveCount(0)
  await expect(rowOf(secondTab, '周雅宁')).toHaveCount(0)
})

test('an e-mail address opens no mention picker, and of several files one goes up at a time, each to be saved under its name', async ({ openAs }) => {
  const phone = await openAs('顾明远', 'pages/chat/chat')
  await openChat(phone, '储能项目周会')
  await phone.getByLabel('发送消息').pressSequentially('me@example.com')
  await phone.getByRole('button', { name: '发送', exact: true }).click()
  await expect(top(phone).getByText('me@example.com')).toBeVisible()

  // The button ignores taps that come too soon after 发送.
  await expect(async () => {
    await phone.getByLabel('更多功能').click()
    await expect(phone.getByRole('button', { name: '文件' })).toBeVisible({ timeout: 300 })
  }).toPass()
  const chooser = phone.waitForEvent('filechooser')
  await phone.getByRole('button', { name: '文件' }).click()
  await phone.getByRole('button', { name: '继续' }).click()
  let [uploads, release] = [0, () => {}]
  const isReleased = new Promise<void>((resolve) => { release = resolve })
  await phone.route('**/im/file/upload', (route) => {
    uploads++
    return isReleased.then(() => route.continue())
  })
  await (await chooser).setFiles([1, 2, 3].map(i => ({ name: `offer ${i}.txt`, mimeType: 'text/plain', buffer: Buffer.from('报价') })))
  await expect(phone.getByLabel('发送中')).toHaveCount(3)
  expect(uploads).toBe(1)
  release()
  const file = top(phone).getByRole('button', { name: 'offer 2.txt' })
  await expect(phone.getByLabel('发送中')).toHaveCount(0)
  const download = phone.waitForEvent('download')
  await file.click()
  expect((await download).suggestedFilename()).toBe('offer 2.txt')
})

test('in a group someone is mentioned, a long screenshot arrives readable, and the sender sees who has read', async ({ openAs, backend }) => {
  // The group knows him by his real name, and so do his friends there.
  backend.demo.users.wang.nickName = '山野'
  const gu = await openAs('顾明远', 'pages/chat/chat')
  const wang = await openAs('王启明', 'pages/chat/chat')
  await openChat(gu, '储能项目周会')
  await gu.getByLabel('更多功能').click()
  await gu.getByRole('button', { name: '回执消息' }).click()
  await gu.getByLabel('发送消息').pressSequentially('@')
  await gu.getByRole('button', { name: '关闭' }).click()
  await expect(gu.getByLabel('发送消息')).toBeFocused()
  await gu.keyboard.type('@')
  await gu.getByRole('listitem').getByRole('button', { name: '王启明' }).click()
  await gu.keyboard.type('请带上报告')
  await gu.getByRole('button', { name: '发送', exact: true }).click()
  await expect(gu.getByText('0人已读')).toBeVisible()

  await expect(wang.getByText('[有人@我]')).toBeVisible()
  await openChat(wang, '储能项目周会')
  await expect(top(wang).getByText('@王启明 请带上报告')).toBeVisible()
  await expect(gu.getByText('1人已读')).toBeVisible()

  await wang.getByLabel('更多功能').click()
  const chooser = wang.waitForEvent('filechooser')
  await wang.getByRole('button', { name: '相册' }).click()
  await wang.getByRole('button', { name: '继续' }).click()
  const drawn = await wang.evaluate(() => Object.assign(document.createElement('canvas'), { width: 1000, height: 9000 }).toDataURL('image/jpeg'))
  const long = Buffer.from(drawn.split(',')[1]!, 'base64')
  await (await chooser).setFiles([
    // What follows a picture's end only makes the file as large as a real one.
    { name: 'long.jpg', mimeType: 'image/jpeg', buffer: Buffer.concat([long, Buffer.alloc(500_000)]) },
    { name: 'IMG_1.HEIC', mimeType: 'image/heic', buffer: Buffer.from('unreadable') },
    { name: 'IMG_2.jpg', mimeType: 'image/jpeg', buffer: Buffer.concat([long.subarray(0, 2), Buffer.from('\xff\xe1\0\x09Exif\0\0\0', 'latin1'), long.subarray(2)]) },
  ])
  await expect(wang.getByText('无法读取该图片，请换成JPG格式')).toBeVisible()
  const pictures = gu.locator('article', { hasText: '王启明' }).getByAltText('图片')
  await expect(pictures).toHaveCount(2)
  await expect.poll(() => pictures.first().evaluate((image: HTMLImageElement) => image.naturalWidth)).toBe(1000)
  const tellsPlace = await pictures.last().evaluate(async (image: HTMLImageElement) => (await (await fetch(image.src)).text()).includes('Exif'))
  expect(tellsPlace, 'whether a photo tells where it was taken').toBe(false)
})

test('a picture is sent, also when its sender leaves the chat while the phone still prepares it', async ({ openAs }) => {
  const phone = await openAs('顾明远', 'pages/chat/chat')
  await openChat(phone, '储能项目周会')
  await phone.evaluate(() => {
    const prepare = createImageBitmap
    window.createImageBitmap = async (...args: unknown[]) => {
      await new Promise(resolve => setTimeout(resolve, 1500))
      return prepare(...args as [Blob])
    }
  })
  await phone.getByLabel('更多功能').tap()
  await chooseFiles([phone.getByRole('button', { name: '相册' }), phone.getByRole('button', { name: '继续' })])
  await phone.goBack()
  await expect(rowOf(phone, '储能项目周会')).toContainText('[图片]')
})

test('old messages come while scrolling up, without a jump, and are found by a word', async ({ openAs, backend }) => {
  const start = Date.now() - 3_600_000
  for (let i = 1; i <= 120; i++) postMessage(backend.api, { content: `第${i}条记录`, sendId: 2, recvId: 1, sendTime: start + i * 1000 })
  // A new device gets all unread messages at once, and only older ones from the history.
  const gu = await callAs(backend, '顾明远')
  await gu(markPrivateChatRead, { friendId: 2 })
  const phone = await openAs('顾明远', 'pages/chat/chat')
  await openChat(phone, '周雅宁')
  const page = top(phone)
  await expect(page.getByText('第120条记录')).toBeVisible()

  const seen = page.getByText('第95条记录')
  const getHeight = () => page.locator('section').first().evaluate(list => list.scrollHeight)
  const height = await getHeight()
  await seen.scrollIntoViewIfNeeded()
  const before = await seen.boundingBox()
  await expect.poll(getHeight).toBeGreaterThan(height + 1000)
  expect(Math.abs((await seen.boundingBox())!.y - before!.y)).toBeLessThan(2)
  for (const row of ['第70条记录', '第45条记录', '第20条记录', '第1条记录']) await page.getByText(row, { exact: true }).scrollIntoViewIfNeeded()

  const first = phone.getByText('第1条记录', { exact: true }).first()
  const { y } = (await first.boundingBox())!
  await phone.getByLabel('更多', { exact: true }).click()
  await phone.getByRole('button', { name: '查找聊天记录' }).click()
  postMessage(backend.api, { content: '新的消息', sendId: 2, recvId: 1 })
  await expect(page.getByText('新的消息')).toBeVisible()
  // The chat below still stands at its first messages.
  await expect(phone.getByText('第1条记录', { exact: true })).not.toHaveCount(0)
  await phone.getByLabel('搜索聊天内容').fill('第33条')
  await page.locator('article').filter({ hasText: '第33条记录' }).click()
  for (const row of ['第32条记录', '第33条记录', '第34条记录']) await expect(page.getByText(row)).toBeInViewport()

  for (let pages = 0; pages < 2; pages++) await phone.goBack()
  await expect(first).toBeInViewport()
  expect(Math.abs((await first.boundingBox())!.y - y), 'whoever comes back goes on reading where he was').toBeLessThan(2)

  const later = phone.getByText('第30条记录', { exact: true }).first()
  await later.scrollIntoViewIfNeeded()
  const { y: laterY } = (await later.boundingBox())!
  sendNotice(backend.api, { userId: 1, category: 'XMZX', templateType: 'XTXX', title: '系统通知', content: '系统通知' })
  await phone.waitForTimeout(500)
  expect(Math.abs((await later.boundingBox())!.y - laterY), 'a notice lets the page load again, and moves nothing').toBeLessThan(2)
})

test('a new phone finds what only the back end still has', async ({ openAs, backend }) => {
  for (let i = 1; i <= 180; i++) postMessage(backend.api, { content: `第${i}条记录`, sendId: 2, recvId: 1, sendTime: Date.now() })
  const gu = await callAs(backend, '顾明远')
  await gu(markPrivateChatRead, { friendId: 2 })
  const phone = await openAs('顾明远', 'pages/chat/chat')
  await openChat(phone, '周雅宁')
  await phone.getByLabel('更多', { exact: true }).click()
  await phone.getByRole('button', { name: '查找聊天记录' }).click()
  await phone.getByLabel('搜索聊天内容').fill('第3条')
  await top(phone).locator('article').filter({ hasText: '第3条记录' }).click()
  for (const row of ['第2条记录', '第3条记录', '第4条记录']) await expect(top(phone).getByText(row, { exact: true })).toBeInViewport()
})

test('who missed much starts where they left off, and what comes meanwhile moves nothing', async ({ openAs, backend }) => {
  for (let i = 1; i <= 90; i++) postMessage(backend.api, { content: `第${i}条记录`, sendId: 2, recvId: 1, sendTime: Date.now() })
  const [gu, zhou] = [await openAs('顾明远', 'pages/chat/chat'), await openAs('周雅宁', 'pages/chat/chat')]
  await openChat(gu, '周雅宁')
  await top(gu).getByText('条新消息').click()
  const line = top(gu).getByText('以下是新消息')
  await expect(line).toBeInViewport()

  // The next messages are drawn below the ones being read, and not all of them.
  const { y: lineTop } = (await line.boundingBox())!
  await expect(top(gu).getByText('第40条记录')).toBeAttached()
  expect(Math.abs((await line.boundingBox())!.y - lineTop)).toBeLessThan(2)
  await expect(top(gu).getByText('第90条记录')).not.toBeAttached()
  await gu.getByLabel('回到最新消息').click()
  await expect(top(gu).getByText('第90条记录')).toBeInViewport()
  await top(gu).getByText('第60条记录').scrollIntoViewIfNeeded()

  await openChat(zhou, '顾明远')
  for (const number of '一二三') await send(zhou, number.repeat(800))
  await expect(gu.getByLabel('回到最新消息，3 条新消息')).toBeVisible()
  const row = top(gu).getByText('第90条记录')
  const list = top(gu).locator('section').first()
  await row.scrollIntoViewIfNeeded()
  for (let i = 0; i < 4; i++) {
    const { y } = (await row.boundingBox())!
    const scrolled = await list.evaluate((element) => {
      const before = element.scrollTop
      element.scrollTop += 100
      return element.scrollTop - before
    })
    await gu.waitForTimeout(100)
    expect(Math.abs((await row.boundingBox())!.y - (y - scrolled))).toBeLessThan(2)
  }
})

test('the chats of contracts that someone lost while he was offline are gone when he is back', async ({ openAs, backend: { api, demo } }) => {
  const { testing, testingGroup } = demo.contracts
  const say = (groupId: number) => postMessage(api, { groupId, sendId: demo.users.gu.id, content: '请看最新一稿' })
  const lost = [testing, testingGroup]
  for (const { groupId } of lost) say(groupId)
  const wang = await openAs('王启明', 'pages/chat/chat')
  for (const { name } of lost) await expect(wang.getByRole('heading', { name })).toBeVisible()

  const address = wang.url()
  await wang.goto('about:blank')
  say(testing.groupId)
  removeMember(api, testing, findContractMember(api, testing.id, demo.users.wang.id)!)
  dissolveContract(api, testingGroup)
  postMessage(api, { groupId: demo.chats.weeklyMeeting.id, sendId: demo.users.gu.id, content: '周会改期' })
  await wang.goto(address)
  await expect(wang.getByText('周会改期')).toBeVisible()
  for (const { name } of lost) await expect(wang.getByRole('heading', { name })).toHaveCount(0)
})

test('on a tablet too the list of chats reaches the oldest', async ({ openAs, backend: { api, demo: { users: { gu } } } }) => {
  for (let i = 1; i <= 40; i++) {
    const group = createGroup(api, `第${i}组`)
    enterGroup(api, gu.id, group)
    postMessage(api, { groupId: group.id, sendId: gu.id, content: '开工', sendTime: i })
  }
  const phone = await openAs('顾明远')
  await phone.setViewportSize({ width: 1024, height: 1366 })
  await phone.goto(addressOf('pages/chat/chat'))
  await phone.mouse.move(500, 600)
  await expect(async () => {
    await phone.mouse.wheel(0, 3000)
    await expect(phone.getByRole('heading', { name: '第1组' })).toBeInViewport({ timeout: 200 })
  }).toPass()
})

test('a business talk that begins while the list is shown opens as a talk', async ({ openAs, backend: { api, demo } }) => {
  const phone = await openAs('顾明远', 'pages/chat/chat')
  await expect(phone.getByRole('heading', { name: '储能项目周会' })).toBeVisible()
  const { zhao, gu } = demo.users
  const { groupId } = openTalk(api, zhao.id, { bizType: TalkType.CONSULTING, bizId: demo.industry.lead.id, recvId: gu.id })
  postMessage(api, { groupId, sendId: zhao.id, content: '想了解项目的工期' })
  await phone.getByText('想了解项目的工期').click()
  await expect(phone).toHaveURL(/chat-box-biz/)
})
