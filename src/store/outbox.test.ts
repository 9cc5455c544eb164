import { expect, test, vi } from 'vitest'
import { MessageType } from '@/api/message'
import type { ChatWriter } from './chatWriter'
import { Outbox, type UnsentMessage } from './outbox'

test('all that is said after a large file arrives soon and in order', async () => {
  vi.useFakeTimers()
  const outbox = new Outbox({} as ChatWriter)
  const sent: string[] = []
  const { TEXT, VIDEO, AUDIO } = MessageType
  const say = (content: string, type: number = TEXT, end?: Promise<void>) =>
    void outbox.inTurn({ chat: 'a', type, file: type === TEXT ? undefined : new File([], content) } as UnsentMessage, async () => {
      await end
      sent.push(content)
    })

  say('video', VIDEO, new Promise(resolve => setTimeout(resolve, 60_000)))
  say('photo', MessageType.IMAGE)
  for (const content of ['one', 'two']) say(content)
  say('voice', AUDIO)
  say('three')
  await vi.advanceTimersByTimeAsync(5000)
  expect(sent).toEqual(['one', 'two', 'voice', 'three'])
  await vi.advanceTimersByTimeAsync(55_000)
  expect(sent.slice(4)).toEqual(['video', 'photo'])
})
