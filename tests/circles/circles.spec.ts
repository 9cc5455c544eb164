import type { Page } from '@playwright/test'
import { threadOf } from '../../backend/circles/posts'
import { applyForWarrant, reviewApplication } from '../../backend/circles/warrants'
import { addComment } from '../../backend/comments/comments'
import { ReviewState } from '../../src/api/circleMember'
import { chooseFiles, photographCode, scanCode, setInFront } from '../actions'
import { button } from '../finding'
import { addressOf, expect, restart, test } from '../world'

const text = (phone: Page, words: string) => phone.getByText(words).filter({ visible: true })
const cardOf = (phone: Page, words: string) => phone.getByRole('article').filter({ hasText: words })
const circleNotices = ['pages/message-item/message-item-circle', { id: 10, title: '圈子审核' }] as const

test('an outsider scans the poster, is admitted, and comments on a new post', async ({ openAs, launchAs, backend }) => {
  const home = ['pages/circle/circle-home/index', { id: backend.demo.circles.builders.id }] as const
  const manager = await openAs('顾明远', ...home)
  await button(manager, '发布帖子').click()
  await manager.getByPlaceholder('请输入标题').fill('周末观摩')
  await manager.getByPlaceholder('点击此处说点什么...').fill('<b>周六</b>九点集合')
  await chooseFiles([button(manager, '上传图片'), button(manager, '相册')])
  await button(manager, '发布').click()
  await expect(cardOf(manager, '<b>周六</b>九点集合').getByRole('button', { name: '查看图片' })).toBeVisible()
  await button(manager, '分享').click()
  const code = await photographCode(manager)
  await button(manager, '存为图片').click()
  await expect(text(manager, '保存成功')).toBeVisible()

  const guest = await launchAs('赵一航', 'woyuan://startapp/scan')
  await scanCode(guest, code)
  await text(guest, '周末观摩').click()
  await expect(text(guest, '请先加入圈子')).toBeVisible()
  await button(guest, '确认').click()
  await button(guest, '申请加入').click()
  await expect(text(guest, '申请成功')).toBeVisible()

  await manager.goto(addressOf(...circleNotices))
  await cardOf(manager, '赵一航').getByRole('button', { name: '同意' }).click()
  await expect(cardOf(manager, '赵一航')).toContainText('已处理')

  await guest.goto(addressOf(...home))
  await expect(button(guest, '申请加入')).toBeHidden()
  await cardOf(guest, '周末观摩').getByRole('button', { name: '点赞' }).click()
  await expect(cardOf(guest, '周末观摩').getByRole('button', { name: '点赞' })).toHaveText('1')
  await text(guest, '周末观摩').click()
  await button(guest, '平等表达，友善交流').click()
  await expect(guest.getByRole('textbox')).toBeFocused()
  await guest.keyboard.insertText('我报名')
  await guest.route('**/replyPost?*', route => route.fulfill({ json: { code: 5000, message: '服务繁忙' } }), { times: 1 })
  await button(guest, '发送').click()
  await expect(text(guest, '服务繁忙')).toBeVisible()
  await button(guest, '发送').click()
  await expect(text(guest, '1条评论')).toBeVisible()

  await cardOf(guest, '我报名').click({ delay: 700, position: { x: 20, y: 30 } })
  await button(guest, '删除').click()
  await button(guest, '确定删除').click()
  await expect(text(guest, '居然还没有评论')).toBeVisible()
})

test('a member completes a course by the clock, applies, and is approved from the notice', async ({ openAs, backend }) => {
  const { api, demo: { users, circles } } = backend
  const records = api.world.table('trainingRecords')
  records.remove(records.find(({ userId, courseId }) => userId === users.zhou.id && courseId === circles.course.id)!.id)

  const member = await openAs('周雅宁', 'pages/circle/circle-home/index', { id: circles.builders.id })
  await button(member, '培训').click()
  await member.getByRole('button', { name: '分阶段施工与验收' }).click()
  await expect.poll(() => member.locator('video').evaluate((video: HTMLVideoElement) => video.currentTime)).toBeGreaterThan(0)
  // A call comes in, and he watches on after it.
  for (const isInFront of [false, true]) await setInFront(member, isInFront)
  await member.clock.setSystemTime(Date.now() + 31_000)
  await button(member, '关闭').click()
  await expect(text(member, '100%')).toBeVisible()

  await button(member, '提交资料').click()
  await expect(text(member, '驳回原因：请补充电工证')).toBeVisible()
  await chooseFiles(button(member, '上传文档附件'))
  await button(member, '提交').click()
  await expect(button(member, '等待审核')).toHaveAttribute('aria-current', 'step')

  const manager = await openAs('顾明远', ...circleNotices)
  const notice = cardOf(manager, '周雅宁').first()
  await notice.getByRole('button', { name: '前往审核' }).click()
  await expect(text(manager, '附件1.png')).toBeVisible()
  await button(manager, '确认').click()
  await expect(notice).toContainText('已处理')

  await restart(member)
  await expect(button(member, '颁发权证').first()).toHaveAttribute('aria-current', 'step')
})

test('a manager sees the new materials before he can reject them, and keeps his reason', async ({ openAs, backend: { api, demo } }) => {
  const { builders, warrants: { pending } } = demo.circles
  const manager = await openAs('顾明远', 'pages/circle/operations/personal', { id: pending.id, circleId: builders.id })
  await button(manager, '拒绝').click()
  await manager.getByRole('textbox').fill('缺少电工证')
  reviewApplication(api, pending, ReviewState.REJECTED, '缺少电工证')
  applyForWarrant(api, pending, '已补充电工证', [])
  await expect(text(manager, '内容已有更新，请查看后再处理')).toBeVisible()
  await expect(manager.getByRole('dialog')).toHaveCount(0)
  await expect(text(manager, '已补充电工证')).toBeVisible()

  await button(manager, '拒绝').click()
  await expect(manager.getByRole('textbox')).toHaveValue('缺少电工证')
  await manager.goBack()
  await expect(manager.getByRole('dialog')).toHaveCount(0)
  await button(manager, '拒绝').click()
  await expect(manager.getByRole('textbox')).toHaveValue('缺少电工证')
})

test('an operator creates a circle with a warrant, sets its rule and adds a course', async ({ openAs, backend }) => {
  const { space, node } = backend.demo.spaces.alliance
  const phone = await openAs('顾明远', 'pages/tool-list/tool-list', { spaceId: space.id, spaceType: space.kind, opeId: node.id })
  await text(phone, '圈子创建').click()
  await button(phone, '创建圈子').click()
  await phone.getByPlaceholder('请输入圈子名称').fill('运维圈')
  await phone.getByPlaceholder('请输入圈子简介').fill('电站运维经验')
  await phone.getByPlaceholder('请输入圈子人数').fill('10001')
  await button(phone, '添加权证').click()
  await phone.getByRole('radio', { name: '电站运维' }).click()
  await button(phone, '确认').click()
  await expect(button(phone, '移除电站运维')).toBeVisible()
  await button(phone, '确认').click()
  await expect(text(phone, '圈子人数不得超过10000人')).toBeVisible()
  await phone.getByPlaceholder('请输入圈子人数').fill('')
  await button(phone, '确认').click()
  await expect(button(phone, '修改运维圈')).toBeVisible()

  await button(phone, '返回').click()
  await phone.getByRole('button', { name: /^圈子管理/ }).click()
  await phone.getByRole('button', { name: /^运维圈/ }).click()
  await button(phone, '权证获得规则').click()
  await phone.getByRole('switch').click()
  await phone.getByPlaceholder('说明将在用户提交资料时展示').fill('请上传运维记录')
  await button(phone, '确认').click()
  await expect(text(phone, '编辑成功')).toBeVisible()

  await button(phone, '培训设置').click()
  await button(phone, '新建课程').click()
  await phone.getByPlaceholder('请输入课程名称').fill('巡检要点')
  await chooseFiles(button(phone, '上传相关附件'), 'backend/platform/videos/progress.mp4')
  await button(phone, '确认').click()
  await expect(cardOf(phone, '巡检要点')).toContainText('MP4')
})

test('a member replies and writes to the manager, who then deletes the post', async ({ openAs, backend }) => {
  const home = ['pages/circle/circle-home/index', { id: backend.demo.circles.builders.id }] as const
  const member = await openAs('王启明', ...home)
  await text(member, '并网验收复盘').click()
  await button(member, /^全部评论/).click()
  await member.getByRole('dialog').getByRole('article').filter({ hasText: '检查表很实用' }).getByRole('button', { name: '回复' }).click()
  await member.getByRole('textbox', { name: '@周雅宁' }).fill('我们也在用')
  await button(member, '发送').click()
  await expect(cardOf(member, '我们也在用')).toHaveText([/王启明\s*周雅宁/, /王启明\s*周雅宁/])
  await button(member, '关闭').click()
  await button(member, '返回').click()
  await button(member, '私信').click()
  await expect(member).toHaveURL(/chat-box-biz/)

  const manager = await openAs('顾明远', ...home)
  await manager.getByRole('tab', { name: '精选' }).click()
  await expect(manager.getByRole('article')).toHaveCount(1)
  await button(manager, '帖子操作').click()
  await manager.getByRole('menuitem', { name: '删除' }).click()
  await button(manager, '确认').click()
  await expect(text(manager, '居然还没有帖子')).toBeVisible()
})

test('a post with a thousand comments draws only the first screens of them', async ({ openAs, backend }) => {
  const { users, circles: { builders, posts } } = backend.demo
  for (let number = 1; number <= 1000; number++) addComment(backend.api, threadOf(posts.welcome), users.lin.id, `第${number}条`)
  const phone = await openAs('顾明远', 'pages/circle/circle-home/detail', { circleId: builders.id, postId: posts.welcome.id })
  await expect(text(phone, '第1000条')).toBeVisible()
  expect(await phone.getByRole('article').count()).toBeLessThan(300)
})
