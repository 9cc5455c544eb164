import type { Area } from '../core/area.ts'
import { businessCalls } from './businessCalls.ts'
import { merchantCalls } from './merchantCalls.ts'
import { provider } from './provider.ts'
import { realNameCalls } from './realNameCalls.ts'
import { realNameVerifier } from './realNameVerifier.ts'
import { referenceCalls } from './referenceCalls.ts'
import { seedMerchants } from './seed.ts'

declare module '../core/area.ts' {
  interface Demo { merchants: ReturnType<typeof seedMerchants> }
}

export const merchants: Area = {
  starts: [merchantCalls, businessCalls, referenceCalls, provider, realNameCalls, realNameVerifier],
  seed: (api, demo) => { demo.merchants = seedMerchants(api, demo) },
}
