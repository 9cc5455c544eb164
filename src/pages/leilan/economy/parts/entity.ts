/*
 * Decides how an economy entity is read and how its status looks. The status in the page's query
 * chooses between reading by space and reading by id; the tables then give the stamps, colours and
 * log wording, and group the statuses into tabs.
 */
import { EconomyStatus, getEconomyEntity, getEconomyOfSpace, type EconomyEntity } from '@/api/economy'
import type { Tone } from '@/common/tone'
import type { QueryOf } from '@/platform/pageQueries'

const { AUTO_REVIEW, AWAITS_REVIEWER, PUBLISHED, REJECTED, AUTO_REJECTED, TAKEN_DOWN } = EconomyStatus

/** An entity that is under review or was rejected is read through its space. */
export function loadEntity({ id, spaceId, status }: QueryOf<'pages/leilan/economy/economyOverview'>): Promise<EconomyEntity | null> {
  // The query's status may be missing. It then becomes NaN, which equals no status, so the entity
  // counts as not published.
  const code = Number(status)
  const wasPublished = code === PUBLISHED || code === TAKEN_DOWN
  // Without a spaceId the entity is read by its id, whatever its status.
  return spaceId && !wasPublished ? getEconomyOfSpace({ spaceId }) : getEconomyEntity({ id })
}

/**
 * The stamp names a state and logLabel the step that led to it, so the two differ for the same
 * status.
 */
interface StatusLook { stamp: string, tone: Tone, logLabel: string }

/**
 * The Record type makes a new status fail to compile until it has a look.
 */
export const statusLooks: Record<EconomyStatus, StatusLook> = {
  [AUTO_REVIEW]: { stamp: '审核中', tone: 'warning', logLabel: '提交审核' },
  [AWAITS_REVIEWER]: { stamp: '待审核', tone: 'warning', logLabel: '申请通过' },
  [PUBLISHED]: { stamp: '已发布', tone: 'success', logLabel: '申请通过' },
  [REJECTED]: { stamp: '未通过', tone: 'danger', logLabel: '驳回申请' },
  [AUTO_REJECTED]: { stamp: '未通过', tone: 'danger', logLabel: '驳回申请' },
  [TAKEN_DOWN]: { stamp: '已下架', tone: 'plain', logLabel: '强制下架' },
}

/**
 * Apart from the first tab, whose status is null, each status stands in exactly one tab. A new one
 * must be added by hand, since the compiler doesn't notice a gap here.
 */
export const reviewTabs: { title: string, status: EconomyStatus[] | null }[] = [
  { title: '全部', status: null },
  { title: '待审核', status: [AUTO_REVIEW, AWAITS_REVIEWER] },
  { title: '已发布', status: [PUBLISHED] },
  { title: '未通过', status: [REJECTED, AUTO_REJECTED] },
  { title: '已下架', status: [TAKEN_DOWN] },
]

/** For each number of pictures, the places of those that take a whole row. */
export const widePlaces: Record<number, number[] | undefined> = {
  1: [1],
  2: [1, 2],
  3: [1],
  5: [1],
  6: [1, 2],
  7: [1, 2, 7],
  8: [1, 2, 7, 8],
  9: [1, 2, 7],
  10: [1, 2, 7, 8],
}
