import type { Area } from '../core/area.ts'
import { agreementCalls } from './agreementCalls.ts'
import { complaintCalls } from './complaintCalls.ts'
import { consoleCalls } from './consoleCalls.ts'
import { feedbackCalls } from './feedbackCalls.ts'
import { fileCalls } from './fileCalls.ts'
import { h5Pages } from './h5.ts'
import { platformCalls } from './platformCalls.ts'
import { qrCodeCalls } from './qrCodeCalls.ts'
import { regionCalls } from './regionCalls.ts'
import { releaseCalls } from './releaseCalls.ts'
import { serveSampleDocument } from './sampleDocument.ts'

export const platform: Area = [
  agreementCalls,
  complaintCalls,
  consoleCalls,
  feedbackCalls,
  fileCalls,
  h5Pages,
  platformCalls,
  qrCodeCalls,
  regionCalls,
  releaseCalls,
  serveSampleDocument,
]
