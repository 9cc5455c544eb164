import type { Area } from '../core/area.ts'
import { enterpriseAuthCalls } from './enterpriseAuthCalls.ts'
import { personCalls } from './personCalls.ts'
import { recognitionCalls } from './recognitionCalls.ts'
import { reviewStandIn } from './reviewStandIn.ts'
import { samplePictures } from './samplePictures.ts'
import { seedAuthentication } from './seed.ts'

declare module '../core/area.ts' {
  interface Demo { authentication: ReturnType<typeof seedAuthentication> }
}

export const authentication: Area = {
  starts: [personCalls, enterpriseAuthCalls, recognitionCalls, reviewStandIn, samplePictures],
  seed: (api, demo) => { demo.authentication = seedAuthentication(api, demo) },
}
