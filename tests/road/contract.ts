/*
 * Carries a contract from its work unit through seating, writing, confirming and signing to an
 * amendment. The phones gu and wang act for 甲方 and 乙方, while the desk plays the web console and
 * the signing provider. Changes made on the phones go through write, and loads that may fail
 * through read or readUnasked, so the same taps serve a sound and a faulty network. Later
 * functions rely on the screens and the contract state that earlier ones leave behind, so their
 * order can't be changed.
 */
import type { Locator, Page } from '@playwright/test'
import { getContract, getContractIdentity, startProjectContract } from '../../src/api/contract'
import { changeContractRole } from '../../src/api/contractMember'
import { getModuleComments, sendModuleComment } from '../../src/api/contractModule'
import { answerConfirmation, getSigningVote, startConfirmation, submitToProvider } from '../../src/api/contractSigning'
import { answerContractInvitation, inviteToContract } from '../../src/api/invite'
import { createWorkUnit, getUnsignedWorkUnits } from '../../src/api/workUnit'
import { DAY, formatDate } from '../../src/common/date'
import { playOnDevPage } from '../actions'
import { moduleOf } from '../contracts/steps'
import { expect } from '../world'
import { button, card, delivered, dialog, field, findByPhone, finishReading, followNotice, openNotices, shown, tap, watchNotices } from './phone'
import { CONTRACT, TASK, type Road } from './road'

export const showContract = (phone: Page): Promise<void> => phone.getByRole('tab', { name: '合同视图' }).tap()
const writeInConsole = (desk: Page, label: string, values: Record<string, string>) => playOnDevPage(desk, '网页端合约编辑', CONTRACT, label, values)

export async function startContract({ gu, write, read }: Road): Promise<void> {
  // On a faulty network this returns only once the failed list has been loaded again, so the next
  // tap finds a working page.
  await read(gu, [getUnsignedWorkUnits], () => tap(gu, '工具', /^签约建组 /))
  await tap(gu, '创建新的工作单元')
  const name = gu.getByPlaceholder('请输入工作单元名称')
  await name.fill(CONTRACT)
  // There is no caughtUp here: when the answer is lost, the same button is tapped again and must
  // then lead to the success.
  await write(gu, {
    call: createWorkUnit,
    send: () => tap(gu, '创建新的工作单元'),
    typed: [[name, CONTRACT]],
    success: button(gu, '去签约'),
  })
  await write(gu, {
    call: startProjectContract,
    send: () => tap(gu, '去签约', '确定'),
    success: gu.getByRole('tab', { name: '合同视图' }),
    // The contract is there by then, so the phone doesn't ask again whether to start one.
    sendUnanswered: () => tap(gu, '去签约'),
  })
  await showContract(gu)
}

export async function seatBothParties({ gu, wang, write }: Road): Promise<void> {
  await watchNotices(wang)
  // An empty seat also begins with 甲方, so the company's name is needed to tell that it has been
  // taken.
  const seated = button(gu, /^甲方/).filter({ hasText: '上海启明储能科技有限公司' })
  // The seat serves as success and as caughtUp. It must be hidden before the call arrives, and
  // must fill without another tap when the answer is lost.
  await write(gu, { call: changeContractRole, send: () => tap(gu, /^甲方/, '入座成为甲方代表', '确认'), success: seated, caughtUp: seated })
  await tap(gu, /^乙方/, '邀请乙方代表')
  await findByPhone(gu, '13800000004')
  await write(gu, { call: inviteToContract, send: () => tap(gu, '确认邀请'), success: shown(gu, '“王启明”暂未入席') })

  await openNotices(wang, '签约代表邀请')
  await write(wang, {
    call: answerContractInvitation,
    // The pattern fits a name of at least one character, so the step doesn't depend on the
    // button's label.
    send: () => tap(card(wang, CONTRACT), /./),
    success: button(card(wang, CONTRACT), '前往频道'),
    caughtUp: button(card(wang, CONTRACT), '前往频道'),
  })
  // Nobody touches this phone after the invitation, so the seat must fill by itself.
  await expect(button(gu, /^乙方/)).toContainText('苏州恒岳电气有限公司')
  await tap(card(wang, CONTRACT), '前往频道')
  await showContract(wang)
}

export async function writeContract({ gu, wang, desk, write, readUnasked, listen }: Road): Promise<void> {
  await expect(moduleOf(wang, '合约文本')).toBeVisible()
  // A faulty network keeps wang's socket down during the save. The loop below then proves that the
  // phone caught up with what it wasn't told.
  await listen(wang, () => writeInConsole(desk, '保存合同内容', { 合同正文: '<p>乙方供应储能柜四台。</p>', 合同金额: '100000' }))
  // One line makes one stage: its name, its start and its end. It began a day ago and ends in 30
  // days, so today lies within it.
  await writeInConsole(desk, '保存阶段', { 每行一项: `到货 | ${formatDate(Date.now() - DAY)} | ${formatDate(Date.now() + 30 * DAY)}` })
  await writeInConsole(desk, '添加合约任务', { 任务名称: TASK })
  for (const phone of [gu, wang]) {
    await expect(moduleOf(phone, '合约文本')).toContainText('储能柜四台')
    await expect(moduleOf(phone, '阶段任务')).toContainText(TASK)
  }

  await tap(moduleOf(wang, '合同金额'), '沟通并转发')
  const comment = field(wang, '请输入沟通并转发的内容')
  await comment.fill('金额没有问题')
  // One write sits inside another phone's read: while wang sends the comment, gu's load of the
  // comments fails once. The count of 1 below shows that gu recovered and that a repeated call
  // added no second comment.
  await readUnasked(gu, [getModuleComments], () => write(wang, {
    call: sendModuleComment,
    send: () => tap(wang, '发送'),
    typed: [[comment, '金额没有问题']],
    success: button(moduleOf(wang, '合同金额'), '沟通(1条)'),
  }))
  await expect(button(moduleOf(gu, '合同金额'), '沟通(1条)')).toBeVisible()
}

async function confirmByName({ write }: Road, phone: Page, name: string, outcome: Locator) {
  const nameField = field(phone, '请输入您的真实姓名')
  // Used for the first opening and again as reopen, because the dialog closes on sending. The name
  // must still be in its field when it comes back.
  const askForName = () => tap(phone, '我方确认', '确定')
  await finishReading(phone, '我方确认')
  await askForName()
  await nameField.fill(name)
  await write(phone, { call: answerConfirmation, send: () => tap(phone, '提交'), reopen: askForName, typed: [[nameField, name]], success: outcome, caughtUp: outcome })
}

export async function confirmContract(road: Road): Promise<void> {
  const { gu, wang, write, read, readUnasked } = road
  const start = () => write(gu, {
    call: startConfirmation,
    send: () => tap(gu, '发起确认', '开始'),
    success: button(gu, '返回修改'),
    // Runs only if the answer came. When it is lost, the write ends as soon as caughtUp shows.
    goOn: () => tap(wang, '前往确认'),
    caughtUp: button(gu, '返回修改'),
  })
  // The write on gu's phone is what makes wang's phone load the vote, so it is passed as the
  // opening step.
  await read(wang, [getSigningVote], start)
  await confirmByName(road, wang, '王启明', shown(wang, '等待对方确认'))
  // The second confirmation completes the round. wang's phone reloads the contract unasked, and
  // one of the two calls may fail without keeping the new state from showing.
  await readUnasked(wang, [getContract, getContractIdentity], () => confirmByName(road, gu, '顾明远', button(gu, '提签')))
  await expect(shown(wang, '各方已确认，等待甲方发起提签')).toBeVisible()
}

export async function signContract({ gu, wang, desk, write }: Road): Promise<void> {
  const submitted = shown(gu, '已提签，等待签章服务商处理结果')
  await write(gu, {
    call: submitToProvider,
    send: () => tap(gu, '提签', '确认提签'),
    success: dialog(gu, '合同提签成功'),
    // The success dialog comes with the answer. If that is lost there is no dialog to leave, and
    // the submitted state has to show by itself.
    goOn: () => tap(gu, '去签章'),
    caughtUp: submitted,
  })
  await expect(submitted).toBeVisible()
  await playOnDevPage(desk, '电子签章服务商', CONTRACT, '受理')

  for (const phone of [gu, wang]) {
    // Waiting starts before the tap, since a page that opened earlier than the listener would be
    // missed.
    const [provider] = await Promise.all([phone.context().waitForEvent('page'), tap(phone.locator('footer'), '去签章')])
    await tap(provider, '确认签章')
    await expect(provider.getByRole('status')).toContainText('签章完成')
    // The same page has also opened by itself for whoever asked for it before it was ready.
    for (const page of phone.context().pages()) if (page !== phone) await page.close()
  }
  // Stands in a loop of its own because the contract counts as signed only after both parties have
  // signed.
  for (const phone of [gu, wang]) await expect(dialog(phone, '项目合约已签署成功')).toBeVisible()
}

export async function amendContract({ gu, wang, desk, write, listen }: Road): Promise<void> {
  await watchNotices(wang)
  await tap(gu, '合同频道')
  const request = delivered(gu, '我发起了合约修改申请')
  await write(gu, { call: startConfirmation, send: () => tap(gu, '更多', '改约'), success: request, caughtUp: request })

  await followNotice(wang, '改约申请', CONTRACT)
  const agreement = delivered(wang, '改约申请已通过')
  // gu's socket may be down while wang agrees, so the line below checks that the approval still
  // reaches gu.
  await listen(gu, () => write(wang, { call: answerConfirmation, send: () => tap(wang, '未操作', '同意'), success: agreement, caughtUp: agreement }))
  await expect(shown(gu, '改约申请已通过')).toBeVisible()

  for (const phone of [gu, wang]) await showContract(phone)
  // Four units cost 100000, or 25000 each, so three make 75000.
  await writeInConsole(desk, '保存合同内容', { 合同正文: '<p>乙方供应储能柜三台。</p>', 合同金额: '75000' })
  for (const phone of [gu, wang]) await expect(moduleOf(phone, '合约文本')).toContainText('储能柜三台')
}
