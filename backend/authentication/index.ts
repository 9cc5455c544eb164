import type { Area } from '../core/area.ts'
import { enterpriseAuthCalls } from './enterpriseAuthCalls.ts'
import { personCalls } from './personCalls.ts'
import { recognitionCalls } from './recognitionCalls.ts'
import { reviewStandIn } from './reviewStandIn.ts'
import { samplePictures } from './samplePictures.ts'

export const authentication: Area = [personCalls, enterpriseAuthCalls, recognitionCalls, reviewStandIn, samplePictures]
