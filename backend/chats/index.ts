import type { Area } from '../core/area.ts'
import { groupCalls } from './groupCalls.ts'
import { historyCalls } from './historyCalls.ts'
import { readCalls } from './readCalls.ts'
import { seedChats } from './seed.ts'
import { sendCalls } from './sendCalls.ts'
import { serviceCalls } from './serviceCalls.ts'
import { talkCalls } from './talkCalls.ts'

declare module '../core/area.ts' {
  interface Demo { chats: ReturnType<typeof seedChats> }
}

export const chats: Area = {
  starts: [groupCalls, historyCalls, readCalls, sendCalls, serviceCalls, talkCalls],
  seed: (api, demo) => { demo.chats = seedChats(api, demo) },
}
