/*
 * Takes one task from staffing to acceptance, with party A's representative on one phone and party
 * B's on the other. Calls that change something go through the road's `write`, which is given the
 * API function and the taps that send it. The steps need their order: the first three leave a
 * phone on the notice categories or on the task's page, and a later one goes on from there without
 * looking for its place.
 */
import { executeCheck, getCheckRecords, startTaskCheck } from '../../src/api/acceptance'
import { answerSpaceInvitation, inviteToSpace } from '../../src/api/joining'
import { getMessageCategories, getSystemMessages } from '../../src/api/notice'
import { changeTaskUsers, getTask, updateTask } from '../../src/api/task'
import { getExecuteRecords, getTaskFiles } from '../../src/api/taskWork'
import { expect } from '../world'
import { backTo, button, card, chooseIdentity, dialog, field, findByPhone, followNotice, openNotices, shown, tap, watchNotices } from './phone'
import { CONTRACT, TASK, type Road } from './road'

const NOTICES = 'pages/system-message/system-message'

/** A task's checkers come from the work unit that carries it out, so party B takes party A's representative in. */
export async function admitChecker({ gu, wang, write, read, readUnasked }: Road): Promise<void> {
  await tap(gu, '返回数字空间')
  await expect(button(gu, `${CONTRACT} 执行`)).toBeVisible()
  await watchNotices(gu)

  await tap(wang, '返回数字空间')
  await tap(dialog(wang, '获得新的数字凭证'), '关闭')
  await tap(wang, '工具', /切换$/)
  await wang.getByRole('radio', { name: CONTRACT }).tap()
  await tap(wang, /^成员管理/, '添加成员')
  await findByPhone(wang, '13800000001')
  await tap(wang, '邀请加入项目数字空间')
  // The invitation reaches the other phone without a tap there, so the wait for its categories is
  // put round the sending and not after it.
  await readUnasked(gu, [getMessageCategories], () => write(wang, {
    call: inviteToSpace,
    send: () => tap(wang, '确认邀请'),
    success: dialog(wang, '项目加入邀请已发送'),
  }))
  await tap(dialog(wang, '项目加入邀请已发送'), '返回')
  // `backTo` reads the address at once, so the way back from the dialog must have ended before it.
  await expect(wang).toHaveURL(/find-user\?/)
  await backTo(wang, 'pages/space-details/space-details')

  await read(gu, [getSystemMessages], () => openNotices(gu, '邀请加入数字空间'))
  await tap(card(gu, CONTRACT), /./)
  await tap(gu, '同意并加入')
  await write(gu, { call: answerSpaceInvitation, send: () => chooseIdentity(gu, '启明储能'), success: button(card(gu, CONTRACT), '进入数字空间') })
  await backTo(gu, NOTICES)
}

async function staff({ wang: phone, write }: Road, role: string, sheetTitle: string, name: string) {
  await tap(phone, role)
  await dialog(phone, sheetTitle).getByRole('checkbox', { name }).tap()
  await write(phone, { call: changeTaskUsers, send: () => tap(phone, '确定') })
  await expect(phone.getByRole('region', { name: role })).toContainText(name)
  // The next sheet has a 确定 too, and `button` takes the last on the page, so this sheet must be
  // gone first.
  await expect(dialog(phone, sheetTitle)).toBeHidden()
}

async function finish({ wang: phone, write }: Road) {
  await tap(phone, /^设置完成度/)
  const bar = phone.locator('.van-slider').filter({ visible: true })
  // Near the end the thumb would take the tap, so it is moved away first.
  await bar.tap({ position: { x: 60, y: 2 } })
  // Half a pixel inside the right edge: on a bar 300 px wide the tap lands at 299.5, while one at
  // 300 would miss the bar.
  await bar.tap({ position: { x: (await bar.boundingBox())!.width - 0.5, y: 2 } })
  await write(phone, { call: updateTask, send: () => tap(phone, '确定') })
  await expect(dialog(phone, '请设置任务的完成度')).toBeHidden()
  // The button is found by its accessible name, while its text is the percentage alone.
  await expect(button(phone, /^设置完成度/)).toHaveText('100%')
}

export async function doTask(road: Road): Promise<void> {
  const { wang, read } = road
  await tap(wang, '任务', new RegExp(`^${CONTRACT} 执行中`))
  await read(wang, [getTask, getCheckRecords, getTaskFiles, getExecuteRecords], () => tap(wang, new RegExp(TASK)))
  await staff(road, '执行人', '设置任务执行人', '王启明')
  await staff(road, '验收人', '设置验收成员', '顾明远')
  await finish(road)
  // `sendTaskBack` waits for the rejection on the notice categories, so the phone goes there now.
  await watchNotices(wang)
}

/**
 * Both verdicts go this way, and `choose` makes the difference: a rejection is one tap, an
 * acceptance also gives a mark.
 */
async function judge({ gu, write }: Road, remark: string, choose: () => Promise<void>) {
  await followNotice(gu, '任务待验收', TASK)
  await write(gu, {
    call: startTaskCheck,
    send: () => tap(gu, '验收', '确认'),
    success: gu.getByRole('radio', { name: '驳回' }),
    // The page loads again, and gives way to that of a task whose acceptance has begun, which asks no more.
    sendUnanswered: () => expect(gu).toHaveURL(/task-details/).then(() => tap(gu, '验收')),
  })
  await choose()
  const remarkField = field(gu, '请输入验收评语')
  await remarkField.fill(remark)
  const records = gu.getByRole('region', { name: '验收记录' })
  await write(gu, {
    call: executeCheck,
    send: () => tap(gu, '提交'),
    typed: [[remarkField, remark]],
    success: records.getByText(remark),
  })
  // The next verdict looks for its notice from the categories again.
  await backTo(gu, NOTICES)
}

export async function sendTaskBack(road: Road): Promise<void> {
  const { gu, wang } = road
  await judge(road, '缺少出厂报告', () => gu.getByRole('radio', { name: '驳回' }).tap())
  await tap(wang, /任务待处理$/)
  await tap(card(wang, `任务「${TASK}」被驳回`), '查看任务')
  await expect(shown(wang, '缺少出厂报告')).toBeVisible()
  await finish(road)
}

export async function acceptTask(road: Road): Promise<void> {
  const { gu, wang } = road
  await judge(road, '报告齐全', async () => {
    await gu.getByRole('radio', { name: '通过', exact: true }).tap()
    // Counted from zero, so this is the fourth choice.
    await gu.getByRole('radiogroup', { name: '专业性' }).getByRole('radio').nth(3).tap()
  })
  await tap(wang, '返回')
  await tap(card(wang, TASK), '查看任务')
  await expect(wang.getByRole('region', { name: '验收记录' })).toContainText('验收通过')
}
