/*
 * Brings a project lead from its publication to its hand-over. wang publishes it and the desk
 * approves it; gu finds it, talks about it and applies, and wang's consent turns it into a project
 * space for gu. The functions pass nothing to each other but start on the screens where the
 * earlier ones stopped: talkAboutLead needs the lead's page that findLead opened, and handOverLead
 * needs both phones back from the channel.
 */
import type { Page } from '@playwright/test'
import { getJoinIdentities } from '../../src/api/joining'
import { answerLeadApplication, applyForLead, getLeadDetail, insertLead } from '../../src/api/lead'
import { sendGroupMessage } from '../../src/api/message'
import { createBusinessTalk } from '../../src/api/talk'
import { chooseFiles, playOnDevPage, samplePicture } from '../actions'
import { expect } from '../world'
import { backTo, button, card, chooseIdentity, delivered, dialog, field, shown, tap } from './phone'
import { PROJECT, type Road } from './road'

async function enterIndustry(phone: Page) {
  await tap(phone, '新能源', '知道了')
  // publishLead taps another button of the same name right afterwards. Without this wait it could
  // hit the one that is still closing.
  await expect(button(phone, '知道了')).toBeHidden()
}

export async function publishLead({ wang, desk, write }: Road): Promise<void> {
  await enterIndustry(wang)
  await tap(wang, '发布项目', '知道了')
  await chooseFiles(button(wang, '添加图片/视频'), samplePicture('scenes/robots'))
  await wang.getByLabel('项目名称').fill(PROJECT)
  await wang.getByLabel('项目亮点').fill('夜间蓄冷，白天削峰')
  await wang.getByText('选择地区', { exact: true }).tap()
  // Province, city and district are picked in turn, as the next list depends on the choice before.
  for (const place of ['河北省', '石家庄市', '长安区']) await wang.getByRole('dialog').getByRole('listitem').filter({ hasText: place }).tap()
  await wang.getByLabel('详细地址').fill('港前路1号')
  await tap(wang, '资源入股', '区间金额', '0-10万', '信息提供者')
  await write(wang, {
    call: insertLead,
    send: () => tap(wang, '立即发布'),
    typed: [[wang.getByLabel('项目名称'), PROJECT], [wang.getByLabel('详细地址'), '港前路1号']],
    success: button(wang, '好的'),
    // Closes the notice that came with the answer, which would otherwise cover the tab tapped
    // next.
    goOn: () => tap(wang, '好的'),
  })
  await tap(wang, '消息')
  await playOnDevPage(desk, '项目线索审核', PROJECT, '通过')
}

export async function findLead({ gu, read }: Road): Promise<void> {
  await enterIndustry(gu)
  await tap(gu, '搜索')
  await gu.getByPlaceholder('请输入关键词搜索').fill('港区冷库')
  await tap(gu, '搜索')
  // The result must show the name and the beginning of the highlight, both as publishLead typed
  // them.
  await read(gu, [getLeadDetail], () => tap(gu, new RegExp(`${PROJECT}.*夜间蓄冷`)))
}

export async function talkAboutLead({ gu, wang, write, listen }: Road): Promise<void> {
  await write(gu, { call: createBusinessTalk, send: () => tap(gu, '聊一聊'), success: field(gu, '发送消息') })
  await tap(wang, '港区冷库项目咨询-顾明远')
  await expect(shown(wang, '我对这个项目有兴趣')).toBeVisible()
  await field(wang, '发送消息').fill('欢迎，请提交申请')
  // The message fails on its own card and not in a toast, so failure names the resend button
  // there, and sendAgain taps it instead of the send button. There is no success to wait for; on a
  // sound network the check on gu's phone is what proves delivery.
  await listen(gu, () => write(wang, {
    call: sendGroupMessage,
    send: () => tap(wang, '发送'),
    failure: card(wang, '欢迎，请提交申请').getByRole('button', { name: '重新发送' }),
    sendAgain: () => tap(wang, '重新发送'),
    caughtUp: delivered(wang, '欢迎，请提交申请'),
  }))
  await expect(shown(gu, '欢迎，请提交申请')).toBeVisible()
  for (const phone of [gu, wang]) await tap(phone, '返回')
}

export async function handOverLead({ gu, wang, write, read }: Road): Promise<void> {
  await tap(gu, '启动项目')
  const reason = gu.getByPlaceholder('请输入申请理由')
  await reason.fill('做过三座冷库')
  await read(gu, [getJoinIdentities], () => tap(gu, '请选择身份'))
  await chooseIdentity(gu, '启明储能')
  await write(gu, {
    call: applyForLead,
    send: () => tap(gu, '立即申请'),
    typed: [[reason, '做过三座冷库']],
    success: button(gu, '好的'),
    goOn: () => tap(gu, '好的'),
  })
  await backTo(gu, 'pages/leilan/index')
  await tap(gu, '消息')
  // gu waits on the notices, so the hand-over can be seen to arrive without a reload.
  await gu.getByRole('tab', { name: '通知' }).tap()

  await wang.getByRole('tab', { name: '通知' }).tap()
  await write(wang, {
    call: answerLeadApplication,
    // The identity is asked for after the consent, so choosing it belongs to the sending and is
    // repeated with every attempt.
    send: () => tap(card(wang, '做过三座冷库'), '同意').then(() => chooseIdentity(wang, '恒岳电气')),
    success: button(wang, '查看该项目空间'),
    // Opens the new space and closes its credential. When the answer is lost this is skipped, and
    // the card must turn to 已同意 by itself.
    goOn: () => tap(wang, '查看该项目空间').then(() => tap(dialog(wang, '获得新的数字凭证'), '关闭')),
    caughtUp: button(card(wang, '做过三座冷库'), '已同意'),
  })

  await tap(card(gu, '项目已移交给您'), '立即进入项目空间，开始工作')
  await tap(dialog(gu, `${PROJECT}治理凭证`), '关闭')
}
