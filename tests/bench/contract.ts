import { moduleOf, openContract, tap } from '../contracts/steps'
import { timeAction } from './clock'
import { alternate, printRatio } from './compare'
import { closePhones, newPhoneOf, type Bench } from './phone'

async function openSharedContract(bench: Bench, person: string) {
  const phone = await newPhoneOf(bench, person)
  await phone.goto('/#/pages/chat/chat')
  await openContract(phone, '检测认证专业组共建合约')
  return phone
}

/** Two people in a contract's channel: one renames the contract or sends a message, and the other sees it. */
export async function benchContract(bench: Bench): Promise<void> {
  const [writer, reader] = [await openSharedContract(bench, '顾明远'), await openSharedContract(bench, '王启明')]
  const turnTo = (name: string) => Promise.all([writer, reader].map(phone => phone.getByRole('tab', { name }).click()))
  let count = 100

  async function rename() {
    const text = `共建合约第${count++}稿`
    const field = moduleOf(writer, '基本信息').getByRole('textbox')
    await field.fill(text)
    await writer.waitForTimeout(500)
    const time = await timeAction(writer, () => field.press('Enter'), reader, { selector: 'textarea', text })
    await turnTo('沟通视图')
    return time
  }

  async function sendMessage() {
    const text = `请看第${count++}条`
    await writer.getByLabel('发送消息').fill(text)
    await writer.waitForTimeout(500)
    const time = await timeAction(writer, () => tap(writer, '发送'), reader, { selector: 'article', text })
    await turnTo('合同视图')
    return time
  }

  // A change first waits until the back end has locked the module for it.
  printRatio('a contract module\'s change on the other phone, against a chat message', await alternate(15, rename, sendMessage), 2.1)
  await closePhones(writer, reader)
}
