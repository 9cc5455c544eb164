import type { Area } from '../core/area.ts'
import { albumCalls } from './albumCalls.ts'
import { feedCalls } from './feedCalls.ts'
import { leadCalls } from './leadCalls.ts'
import { followCancellations, leadReviewStandIn } from './leads.ts'
import { shareLinks } from './shareLinks.ts'
import { leadTalks } from './talks.ts'

export const industry: Area = [leadCalls, leadReviewStandIn, followCancellations, leadTalks, feedCalls, albumCalls, shareLinks]
