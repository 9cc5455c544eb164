/*
 * Times the jump to a chat's first new message against the opening of that same chat. One phone
 * takes in 7,000 messages through its socket, then opens another of its seven chats in each round
 * and goes back to the list.
 */
import { timeAction } from './clock'
import { printRatio, type Round } from './compare'
import { openWithSocket, receive } from './messages'
import { closePhones, type Bench } from './phone'

const [roundCount, missedCount] = [7, 1000]
const inChat = (text: string, selector: string) => ({ selector: `.page:has([aria-label=发送消息]) ${selector}`, text })

/** Each round opens another chat, since a chat that was opened holds no new messages any more. */
export async function benchMissed(bench: Bench): Promise<void> {
  const phone = await openWithSocket(bench)
  const count = roundCount * missedCount
  await receive(phone, { count, chats: roundCount, firstId: bench.backend.api.world.takeId() })
  await phone.waitForTimeout(1000)

  const rounds: Round[] = []
  while (rounds.length < roundCount) {
    // `receive` deals the messages out by `i % 7`, so the last seven lie in seven different chats:
    // 6999 in chat 6, 6998 in chat 5, down to 6993 in chat 0.
    const newest = `第 ${count - rounds.length - 1} 条消息`
    const opening = await timeAction(phone, () => phone.getByText(newest).click(), phone, inChat(newest, 'article'))
    await phone.waitForTimeout(500)
    const jump = await timeAction(phone, () => phone.getByText(`${missedCount} 条新消息`).click(), phone, inChat('以下是新消息', 'p'))
    rounds.push({ figure: jump, reference: opening })
    await phone.goBack()
    await phone.waitForTimeout(500)
  }
  await closePhones(phone)
  printRatio(`from the tap on "${missedCount} 条新消息" to the first of them, against opening the chat`, rounds, 1.2)
}
