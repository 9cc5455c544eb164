import type { Area } from '../core/area.ts'
import { groupCalls } from './groupCalls.ts'
import { messageCalls } from './messageCalls.ts'
import { ownersForNow } from './ownersForNow.ts'
import { talkCalls } from './talkCalls.ts'
import { seedChats } from './seed.ts'

declare module '../core/area.ts' {
  interface Demo { chats: ReturnType<typeof seedChats> }
}

export const chats: Area = {
  starts: [groupCalls, messageCalls, talkCalls, ownersForNow],
  seed: (api, demo) => { demo.chats = seedChats(api) },
}
