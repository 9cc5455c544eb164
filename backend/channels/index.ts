import type { Area } from '../core/area.ts'
import { channelCalls } from './channelCalls.ts'
import { memberCalls } from './memberCalls.ts'
import { seedChannels } from './seed.ts'

declare module '../core/area.ts' {
  interface Demo { channels: ReturnType<typeof seedChannels> }
}

/** What people do with the channels of their spaces. The channels themselves are records of the spaces. */
export const channels: Area = {
  starts: [channelCalls, memberCalls],
  seed: (api, demo) => { demo.channels = seedChannels(api, demo) },
}
