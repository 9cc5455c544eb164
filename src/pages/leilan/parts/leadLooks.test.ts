// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import type { ProjectLead } from '@/api/lead'
import { describeLead } from './leadLooks'

/**
 * The picture comes first and the video second, so the preview tells which rule a list follows.
 * The lower budget of 0 must still be printed.
 */
const lead = {
  budgetType: 1,
  budget: 0,
  budgetMax: 10,
  hamletAreaFileUrls: [{ fileType: 1, fileUrl: 'picture' }, { fileType: 3, fileUrl: 'video', coverUrl: 'cover' }],
} as ProjectLead

test.each([
  ['feed', '寻求投资 顾问咨询 -', '项目预算：0-10万元', 'picture'],
  ['library', '寻求合作 顾问咨询 顾问咨询', '项目预算： 0-10万', 'picture'],
  ['own', '寻求投资 咨询顾问 ', '项目预算：0-10万', 'cover'],
  ['search', '寻求投资 顾问咨询 -', '项目预算：0-10万', 'cover'],
] as const)('the list "%s" has its own words and preview', (list, modes, budget, url) => {
  // Codes 2 and 3 are places in a list's names, and 9 lies beyond them all. The library has only
  // three names, so 3 is unknown there too.
  expect([2, 3, 9].map(cooperationNeedsType => describeLead({ ...lead, cooperationNeedsType }, list).mode).join(' ')).toBe(modes)
  expect(describeLead(lead, list)).toMatchObject({ budget, thumb: { url } })
})
