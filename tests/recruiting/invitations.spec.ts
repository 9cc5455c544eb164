/*
 * Follows a partner invitation from its form through a conversation to its delisting, with one
 * phone for the publisher and one for the person who answers. The two share the backend, so what
 * one does must appear on the other. The order matters: the publisher's card and records are
 * checked only after the answer has opened a channel.
 */
import type { Page } from '@playwright/test'
import { button } from '../finding'
import { expect, test, untilAnswered } from '../world'

/**
 * Drops matches that are in the page but hidden, then takes the last in document order, because
 * the same text may show more than once.
 */
const shown = (phone: Page, text: string) => phone.getByText(text).filter({ visible: true }).last()

test('a partner invitation is published, answered for an enterprise, followed up and delisted', async ({ openAs, backend }) => {
  test.slow()
  const { space, node } = backend.demo.spaces.storage
  const gu = await openAs('顾明远', 'pages/tool-list/tool-list', { spaceId: space.id, spaceType: space.kind, opeId: node.id, industryId: space.industryId })
  await shown(gu, '合伙人邀约').tap()
  await button(gu, '发合作需求').tap()
  await gu.getByLabel('合作名称').fill('站区绿化养护')
  // The text carries markup on purpose. Were it rendered as HTML, the broken image would run its
  // handler and empty the page, and the steps after it would fail.
  await gu.getByRole('textbox', { name: '合作需求' }).fill('每月修剪一次<img src=x onerror="document.body.remove()">')
  await expect(button(gu, '发布到交易中心')).toBeDisabled()
  await gu.getByLabel('经营业态').fill('园林绿化')
  await button(gu, '发布到交易中心').tap()
  const card = gu.locator('article', { hasText: '站区绿化养护' })
  await expect(card).toContainText('邀请中')

  const lin = await openAs('林嘉树', 'pages/leilan/pro-list/pro-details', { spaceId: space.id, opeId: node.id })
  await shown(lin, '站区绿化养护').tap()
  await expect(lin.getByRole('dialog')).toContainText('每月修剪一次')
  await button(lin, '立即沟通').tap()
  await lin.getByRole('radio', { name: '林嘉树' }).tap()
  const consent = button(lin, '同意协议')
  await expect(shown(lin, '同意')).toBeVisible()
  // isVisible below doesn't wait but reports the present state, so the page must have its answers
  // first. The consent is then tapped only if it is asked for.
  await untilAnswered(lin)
  if (await consent.isVisible()) await consent.tap()
  await button(lin, '确定使用该身份').tap()
  // A natural person is refused as signatory, and the dialog stays open for a second choice, this
  // time the enterprise.
  await expect(shown(lin, '自然人身份无法担任签约代表')).toBeVisible()
  await lin.getByRole('radio', { name: '恒岳电气' }).tap()
  await button(lin, '确定使用该身份').tap()
  await expect(lin).toHaveURL(/chat-box/)

  // His second visit leads straight into the same channel.
  const { hash: channel } = new URL(lin.url())
  await lin.goBack()
  await lin.getByRole('button', { name: '站区绿化养护 待签合约' }).tap()
  await button(lin, '立即沟通').tap()
  // Comparing the beginning lets the second address carry further parameters after the channel's
  // own.
  await expect(lin).toHaveURL(({ hash }) => hash.startsWith(channel))

  await card.getByRole('button', { name: '沟通记录' }).tap()
  await shown(gu, '站区绿化养护（林嘉树）').tap()
  await expect(gu).toHaveURL(/chat-box/)
  await gu.goBack()
  await expect(shown(gu, '合同拟定中')).toBeVisible()
  await gu.goBack()
  await card.getByText('1人已沟通').tap()
  await button(gu, '从交易中心下架').tap()
  await button(gu, '确定').tap()
  // Delisting leaves the form filled and editable, so the invitation could be published again at
  // once.
  await expect(gu.getByLabel('合作名称')).toBeEditable()
  await expect(button(gu, '发布到交易中心')).toBeEnabled()
})
