import type { Page } from '@playwright/test'
import { AUTO_REVIEW, OPPORTUNITY_REVIEW } from '../../backend/business/reviewStandIns'
import type { Backend } from '../../backend/server'
import { chooseFiles, playOnDevPage } from '../actions'
import { button } from '../finding'
import { addressOf, expect, test } from '../world'

/**
 * The match is exact, so that `发布` doesn't also find `已发布`. Of several visible matches the last in
 * the document counts.
 */
const shown = (phone: Page, text: string) => phone.getByText(text, { exact: true }).filter({ visible: true }).last()

/**
 * Each text is looked up only when its turn comes, so a later one may name something that appears
 * through an earlier tap.
 */
async function tap(phone: Page, ...texts: string[]) {
  for (const text of texts) await shown(phone, text).tap()
}

/**
 * `as const` keeps this a tuple of path and parameters, which the tests spread into the arguments
 * of `openAs`.
 */
const toolsOf = ({ space, node }: Backend['demo']['spaces']['storage']) =>
  ['pages/tool-list/tool-list', { spaceId: space.id, spaceType: space.kind, opeId: node.id, industryId: space.industryId }] as const

/**
 * Tries a label in Latin letters first, which must be refused, and then the given one, which needs
 * two to five Chinese characters. It returns once the dialog is gone, so that the next tap doesn't
 * land on it.
 */
async function addLabel(phone: Page, label: string) {
  await button(phone, '添加标签').tap()
  const field = phone.getByPlaceholder('请输入标签名称')
  await field.fill('ab')
  await button(phone, '确定').tap()
  await expect(shown(phone, '请输入2-5个汉字')).toBeVisible()
  await field.fill(label)
  await button(phone, '确定').tap()
  await expect(phone.getByRole('dialog')).toHaveCount(0)
}

async function addPicture(phone: Page) {
  await chooseFiles([button(phone, '上传图片'), button(phone, '相册')])
  await expect(shown(phone, '封面')).toBeVisible()
}

test('an opportunity is published, reviewed, asked about by the holder of its warrant, and taken down', async ({ openAs, backend, page: desk }) => {
  test.slow()
  const gu = await openAs('顾明远', ...toolsOf(backend.demo.spaces.storage))
  await tap(gu, '交易机会', '发布')
  await gu.getByLabel('标题').fill('升压变压器采购')
  // A title alone is not enough to publish.
  await expect(button(gu, '发布')).toBeDisabled()
  await gu.getByLabel('合作需求').fill('采购两台 10 kV 干式变压器')
  await tap(gu, '分类', '工程施工', '电气安装', '选择权证', '安全作业', '确认')
  await addPicture(gu)
  // 2,048 bytes are exactly the `2.00Kb` that the form must show.
  await chooseFiles(button(gu, '上传文档附件'), { name: 'jpg转换.pdf', mimeType: 'application/pdf', buffer: Buffer.alloc(2048) })
  await expect(shown(gu, '2.00Kb')).toBeVisible()
  await addLabel(gu, '急单')
  await button(gu, '发布').tap()
  const card = gu.locator('article', { hasText: '升压变压器采购' }).filter({ visible: true })
  await expect(card).toContainText('审核中')
  // The card is still under review here. The other user finds the opportunity only after this
  // verdict.
  await playOnDevPage(desk, OPPORTUNITY_REVIEW, '升压变压器采购', '通过')

  const wang = await openAs('王启明')
  // Stringified twice, so that parsing the stored value once gives a JSON text again. It has to be
  // stored before the page that reads it is opened.
  const industry = JSON.stringify(JSON.stringify(backend.demo.platform.industries.energy))
  await wang.evaluate(text => localStorage.setItem('current-industry-data', text), industry)
  await wang.goto(addressOf('pages/leilan/trading-opportunities/trading-opportunities'))
  await tap(wang, '类型')
  for (const name of ['工程施工', '电气安装']) await wang.getByRole('listitem').getByText(name).tap()
  // This cabinet purchase is of another type, so its absence shows that the filter works.
  await expect(shown(wang, '工商业储能柜年度采购')).toHaveCount(0)
  await tap(wang, '升压变压器采购', '聊一聊')
  await wang.getByRole('dialog').getByRole('radio').first().tap()
  await wang.getByRole('dialog').getByRole('button', { name: /^确[定认]/ }).tap()
  await expect(wang.getByText(/我对这个交易机会有兴趣/).filter({ visible: true })).toBeVisible()

  // The publisher's phone still shows the list with the new card, and the taps lead from there to
  // the details.
  await tap(gu, '升压变压器采购', '管理', '下架', '确定')
  await expect(button(gu, '分享')).toHaveCount(0)
  // The record was made through the pages, so its id is taken from the publisher's address, as all
  // that follows `id=`. This needs that phone to be still on the details page.
  const outsider = await openAs('赵一航', 'pages/leilan/trading-opportunities/opportunities-details', { id: gu.url().split('id=')[1] })
  await expect(outsider).toHaveURL(/leilan\/no-content/)
})

// An application passes two reviews: the automatic one, answered on the dev page, and then a
// person's in the alliance's tools. The rejection comes from the second, so the next attempt has
// to go through both again.
test('a project applies to be an economy entity, is rejected, applies again and is published', async ({ openAs, backend, page: desk }) => {
  test.slow()
  const { settings, spaces } = backend.demo
  const applicant = await openAs('周雅宁', ...toolsOf(settings.harbour))
  await tap(applicant, '成为经济体')
  await applicant.getByLabel('名称').fill('洋山绿电港')
  await tap(applicant, '村域位置')
  // Province, city and district are picked one after another, each from the list that the pick
  // before it opens.
  for (const place of ['江苏省', '苏州市', '姑苏区']) await applicant.getByRole('listitem').getByText(place).tap()
  await applicant.getByLabel('详细地址').fill('平江路 18 号')
  await addLabel(applicant, '岸电')
  await addPicture(applicant)
  await applicant.getByLabel('简介').fill('为码头提供绿电。')
  await tap(applicant, '提交申请')
  await expect(shown(applicant, 'AI审核中')).toBeVisible()
  await playOnDevPage(desk, AUTO_REVIEW, '洋山绿电港', '通过')

  const reviewer = await openAs('顾明远', ...toolsOf(spaces.alliance))
  await tap(reviewer, '经济体管理', '洋山绿电港', '驳回')
  await reviewer.getByPlaceholder('请输入驳回原因').fill('请写明规模')
  await tap(reviewer, '确定')
  await expect(shown(reviewer, '驳回原因：请写明规模')).toBeVisible()

  await button(applicant, '返回').tap()
  // Nothing is filled in between `编辑` and `提交申请`, so the form must have kept the values of the
  // rejected application.
  await tap(applicant, '成为经济体', '好的', '编辑', '提交申请')
  await playOnDevPage(desk, AUTO_REVIEW, '洋山绿电港', '通过')
  // The reviewer's page is not reloaded. Changing the tab has to bring up the new application.
  await reviewer.getByRole('tab', { name: '待审核' }).tap()
  await tap(reviewer, '洋山绿电港', '通过', '确认')
  await reviewer.getByRole('tab', { name: '已发布' }).tap()
  await expect(shown(reviewer, '洋山绿电港')).toBeVisible()
})

test('a governor changes the project information and sees it at once', async ({ openAs, backend }) => {
  const phone = await openAs('顾明远', ...toolsOf(backend.demo.spaces.storage))
  await expect(shown(phone, '我的工具')).toBeVisible()
  await phone.goto(addressOf('pages/tools/economy-entity/entity', { source: 2 }))
  // Leaving the form through `项目信息` while it is being edited must raise the question about unsaved
  // changes.
  await tap(phone, '经济体信息', '编辑', '项目信息')
  await expect(shown(phone, '信息尚未提交，确认离开吗？')).toBeVisible()
  await tap(phone, '确定')
  await expect(shown(phone, '项目名称及亮点')).toBeVisible()
  await tap(phone, '编辑', '0-10万', '资源入股')
  // This number has eleven digits like the one below, so it is refused for its form and not for
  // its length.
  await phone.getByLabel('对接人联系方式').fill('12000000000')
  await tap(phone, '保存')
  await expect(shown(phone, '手机号码格式错误，请重新输入')).toBeVisible()
  await phone.getByLabel('对接人联系方式').fill('13900000000')
  await tap(phone, '保存')
  // The option was called `0-10万`. With the exact match, only the saved view's `0-10万元` fits.
  await expect(shown(phone, '0-10万元')).toBeVisible()
})

test('an opportunity opened by a link leads to the circles of its own industry, whichever industry the user was in', async ({ openAs, backend }) => {
  const { business, platform } = backend.demo
  const phone = await openAs('赵一航')
  // The user is put into the culture industry, while the opportunity belongs to another. The
  // circle tapped below shows only if the page goes by the opportunity's industry and not by this
  // stored one.
  await phone.evaluate(text => localStorage.setItem('current-industry-data', text), JSON.stringify(JSON.stringify(platform.industries.culture)))
  await phone.goto(addressOf('pages/leilan/trading-opportunities/opportunities-details', { id: business.opportunities.cabinets.id, isFrom: 'h5' }))
  await tap(phone, '聊一聊', '获取权证', '储能工程师圈', '申请加入')
  await expect(shown(phone, '申请成功，等待圈主审核！')).toBeVisible()
})
