/*
 * Gathers the parts of the circle feature into one list for the rest of the backend. Besides the
 * answers to calls, it holds parts that listen for events, such as admitNewManagers and
 * passCirclesOn, so a part left out here silently stops reacting.
 */
import type { Area } from '../core/area.ts'
import { circleCalls } from './circleCalls.ts'
import { commentCalls } from './commentCalls.ts'
import { memberCalls } from './memberCalls.ts'
import { admitNewManagers } from './members.ts'
import { passCirclesOn } from './owners.ts'
import { postCalls } from './postCalls.ts'
import { definitionCalls, ruleCalls } from './ruleCalls.ts'
import { sharedPages } from './sharedPages.ts'
import { circleTalks } from './talks.ts'
import { trainingCalls } from './trainingCalls.ts'
import { warrantCalls } from './warrantCalls.ts'
import { warrantDeadlines } from './warrants.ts'

export const circles: Area = [
  circleCalls,
  memberCalls,
  admitNewManagers,
  circleTalks,
  passCirclesOn,
  postCalls,
  commentCalls,
  definitionCalls,
  ruleCalls,
  trainingCalls,
  warrantCalls,
  warrantDeadlines,
  sharedPages,
]
