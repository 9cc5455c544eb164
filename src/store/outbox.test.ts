import { expect, test, vi } from 'vitest'
import { MessageType } from '@/api/message'
import type { ChatWriter } from './chatWriter'
import { Outbox, type UnsentMessage } from './outbox'

const { TEXT, VIDEO, AUDIO } = MessageType

function setUp() {
  vi.useFakeTimers()
  const outbox = new Outbox({} as ChatWriter)
  const sent: string[] = []
  const say = (content: string, type: number = TEXT, end?: Promise<void>) =>
    void outbox.inTurn({ chat: 'a', type, file: type === TEXT ? undefined : new File([], content) } as UnsentMessage, async () => {
      await end
      sent.push(content)
    })
  return { say, sent }
}
const aMinute = () => new Promise<void>(resolve => setTimeout(resolve, 60_000))

test('all that is said after a large file arrives soon and in order', async () => {
  const { say, sent } = setUp()
  say('video', VIDEO, aMinute())
  say('photo', MessageType.IMAGE)
  for (const content of ['one', 'two']) say(content)
  say('voice', AUDIO)
  say('three')
  await vi.advanceTimersByTimeAsync(5000)
  expect(sent).toEqual(['one', 'two', 'voice', 'three'])
  await vi.advanceTimersByTimeAsync(55_000)
  expect(sent.slice(4)).toEqual(['video', 'photo'])
})

test('a text doesn\'t wait for a voice message that goes up slowly, but the next voice message does', async () => {
  const { say, sent } = setUp()
  say('voice', AUDIO, aMinute())
  for (const content of ['one', 'two']) say(content)
  say('short voice', AUDIO)
  await vi.advanceTimersByTimeAsync(5000)
  expect(sent).toEqual(['one', 'two'])
  await vi.advanceTimersByTimeAsync(55_000)
  expect(sent.slice(2)).toEqual(['voice', 'short voice'])
})
