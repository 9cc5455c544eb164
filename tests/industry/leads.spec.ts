import { readFileSync } from 'node:fs'
import type { Page } from '@playwright/test'
import { toLeadContent, unpublishedSamples } from '../../backend/demo/leads'
import { reviewLead, submitLead } from '../../backend/industry/leads'
import { chooseFiles, playOnDevPage, samplePicture, scanCode } from '../actions'
import { button, shown } from '../finding'
import { addressOf, expect, test, untilAnswered } from '../world'

async function enterIndustry(phone: Page, name: string) {
  await button(phone, name).tap()
  await button(phone, '知道了').tap()
}

test('a lead is published, reviewed, found, applied for and handed over', async ({ openAs, page: desk }) => {
  test.slow()
  const publisher = await openAs('周雅宁')
  await enterIndustry(publisher, '智能制造')
  await expect(button(publisher, '知道了')).toBeHidden()
  await button(publisher, '发布项目').tap()
  await button(publisher, '知道了').tap()

  await chooseFiles(button(publisher, '添加图片/视频'), [samplePicture('scenes/robots'), 'backend/platform/videos/signing.mp4'])
  await expect(publisher.getByRole('button', { name: /播放视频|查看图片/ }).first()).toHaveAccessibleName('播放视频')
  await publisher.getByLabel('项目名称').fill('注塑车间黑灯改造')
  await publisher.getByLabel('项目亮点').fill('夜班无人值守，良率提高 5%&更多')
  await publisher.getByText('选择地区', { exact: true }).tap()
  for (const place of ['河北省', '石家庄市', '长安区']) await publisher.getByRole('dialog').getByRole('listitem').filter({ hasText: place }).tap()
  await publisher.getByLabel('详细地址').fill('工业路1号')
  await button(publisher, '资源入股').tap()
  await button(publisher, '区间金额').tap()
  await button(publisher, '0-10万').tap()
  await expect(button(publisher, '立即发布')).toBeDisabled()
  await button(publisher, '信息提供者').tap()
  await button(publisher, '立即发布').tap()
  await button(publisher, '好的').tap()
  await playOnDevPage(desk, '项目线索审核', '注塑车间黑灯改造', '通过')

  const leader = await openAs('王启明')
  await enterIndustry(leader, '智能制造')
  await expect(shown(leader, '项目预算：0-10万元')).toBeVisible()
  await button(leader, '搜索').tap()
  await leader.getByPlaceholder('请输入关键词搜索').fill('5%&更多')
  await button(leader, '搜索').tap()
  await button(leader, /注塑车间黑灯改造.*夜班/).tap()
  await button(leader, '启动项目').tap()
  await leader.getByPlaceholder('请输入申请理由').fill('做过同类产线')
  await button(leader, '请选择身份').tap()
  await leader.getByText('恒岳电气', { exact: true }).tap()
  await button(leader, '确定使用该身份').tap()
  await button(leader, '立即申请').tap()
  await button(leader, '好的').tap()
  await button(leader, '聊一聊').tap()
  await expect(shown(leader, '我对这个项目有兴趣')).toBeVisible()

  await button(publisher, '消息').tap()
  await expect(shown(publisher, '注塑车间项目咨询-王启明')).toBeVisible()
  await publisher.getByRole('tab', { name: '通知' }).tap()
  await button(publisher, '同意').tap()
  await publisher.getByText('启明储能', { exact: true }).tap()
  await button(publisher, '确定使用该身份').tap()
  await button(publisher, '查看该项目空间').tap()
  await expect(publisher).toHaveURL(/space-details/)

  await button(leader, '返回').tap()
  await expect(shown(leader, '抱歉，你来晚了一步~')).toBeVisible()
})

test('the list of leads goes on where so many new ones have come in that its next page brings only known ones', async ({ backend: { api, demo }, openAs }) => {
  const { id: _, ...lead } = demo.industry.warehouse
  const publishTen = (name: string) => { for (let i = 1; i <= 10; i++) api.world.table('projectLeads').add({ ...lead, projectName: `${name}${i}期` }) }
  publishTen('园区微电网')
  const phone = await openAs('周雅宁')
  await enterIndustry(phone, '智能制造')
  await phone.goto(addressOf('pages/leilan/pro-list/pro-list'))
  await expect(shown(phone, '所在地区')).toBeVisible()
  await untilAnswered(phone)
  publishTen('屋顶光伏')
  await phone.mouse.move(200, 500)
  await expect(async () => {
    await phone.mouse.wheel(0, 5000)
    await expect(shown(phone, lead.projectName)).toBeAttached({ timeout: 200 })
  }).toPass({ timeout: 15_000 })
})

test('a rejected lead is edited from its detail page, which then shows the change under review', async ({ backend, openAs }) => {
  const { rejected } = backend.demo.industry
  const phone = await openAs('顾明远', 'pages/leilan/pro-list/improve-pro-info-detail', { id: rejected.id, fromOrigin: 'myPublish' })
  await button(phone, '更多').tap()
  await button(phone, '编辑').tap()
  await expect(shown(phone, `驳回原因：${rejected.auditResult}`)).toBeVisible()
  await button(phone, '修改').tap()
  await phone.getByLabel('项目名称').fill('虚拟电厂二期')
  await button(phone, '立即发布').tap()
  await button(phone, '好的').tap()
  await expect(phone.getByRole('heading', { name: '虚拟电厂二期' })).toBeVisible()
  await expect(button(phone, '更多')).toBeHidden()
})

test('a saved poster scans, and the copied link leads to the same lead', async ({ backend, openAs, launchAs }) => {
  const { village } = backend.demo.industry
  const sharer = await openAs('周雅宁', 'pages/leilan/pro-list/improve-pro-info-detail', { id: village.id })
  await sharer.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  await button(sharer, '分享').tap()
  await button(sharer, '复制链接').tap()
  await expect(shown(sharer, '复制成功')).toBeVisible()
  const link = await sharer.evaluate(() => navigator.clipboard.readText())
  await button(sharer, '生成图片').tap()
  const saving = sharer.waitForEvent('download')
  await button(sharer, '保存图片').tap()
  const poster = readFileSync(await (await saving).path())

  const reader = await launchAs('赵一航', 'woyuan://startapp/scan')
  await scanCode(reader, poster)
  await expect(reader.getByRole('heading', { name: village.projectName })).toBeVisible()

  await reader.goto(link)
  await expect(reader.getByRole('heading', { name: village.projectName })).toBeVisible()
})

test('the feed loads on at its end and offers the way back to its top', async ({ backend: { api, demo }, openAs }) => {
  const draft = { ...toLeadContent(unpublishedSamples.offline), industryId: demo.platform.industries.manufacturing.id }
  for (let i = 0; i < 20; i++) reviewLead(api, submitLead(api, demo.users.lin.id, draft))
  const phone = await openAs('赵一航')
  await enterIndustry(phone, '智能制造')
  const olderLead = phone.getByText(demo.industry.warehouse.projectName)
  await expect(shown(phone, '上拉加载')).toBeAttached()
  await expect(olderLead).toHaveCount(0)

  await shown(phone, '上拉加载').scrollIntoViewIfNeeded()
  await expect(olderLead).toHaveCount(1)
  await button(phone, '回到顶部').tap()
  await expect(button(phone, '项目库')).toBeInViewport()
  await button(phone, '项目库').tap()
  await button(phone, '项目预算').tap()
  await button(phone, '500万以上').tap()
  await expect(phone.getByRole('article').filter({ hasText: demo.industry.warehouse.projectName })).toBeVisible()
  await expect(phone.getByRole('article').filter({ hasText: draft.projectName })).toHaveCount(0)
})

test('the feed leads to an entity, whose search finds only its own opportunities, and the links of both open them for a stranger', async ({ openAs }) => {
  const phone = await openAs('周雅宁')
  await phone.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  async function copyLink() {
    await button(phone, '复制链接').tap()
    await expect(shown(phone, '复制成功')).toBeVisible()
    await button(phone, '取消').tap()
    await expect(phone.getByText('复制成功')).toBeHidden()
    return phone.evaluate(() => navigator.clipboard.readText())
  }

  await enterIndustry(phone, '新能源')
  await button(phone, /临港储能示范园 查看详情/).tap()
  await button(phone, '更多').tap()
  await shown(phone, '分享').tap()
  const entityLink = await copyLink()

  await button(phone, '搜索').tap()
  await phone.getByPlaceholder('请输入关键词搜索').fill('电')
  await button(phone, '搜索').tap()
  await expect(phone).toHaveURL(/search-list/)
  await expect(button(phone, /二期电缆敷设与接线分包/)).toBeVisible()
  await expect(button(phone, /18 座屋顶电站并网检测/)).toHaveCount(0)
  await button(phone, /二期电缆敷设与接线分包/).tap()
  await button(phone, '分享').tap()
  const opportunityLink = await copyLink()

  const stranger = await openAs('赵一航')
  await stranger.goto(entityLink)
  await expect(button(stranger, /工商业储能柜年度采购/)).toBeVisible()
  await stranger.goto(opportunityLink)
  await expect(stranger.getByRole('heading', { name: '二期电缆敷设与接线分包' })).toBeVisible()
})
