/*
 * Holds the choices by which the lead library can be filtered, as pairs of a label and the filter
 * fields that it sets. An option names only the fields of its own tab, so laying it over a full
 * filter leaves the other tabs' choices as they were.
 */
import { publisherIdentities, type LeadFilter } from '@/api/lead'

export type LibraryFilter = Omit<LeadFilter, 'industryId'>
export interface FilterOption { label: string, filter: LibraryFilter }

export const noFilter: LibraryFilter = {
  provinceCode: null,
  cityCode: null,
  areaCode: null,
  cooperationNeedsType: null,
  budget: null,
  budgetMax: null,
  createUserIdentity: null,
}

/**
 * A mode of 0 is a real choice (资源入股) and only null means no choice, so test for null and not for
 * a falsy value.
 */
const mode = (label: string, cooperationNeedsType: number | null) => ({ label, filter: { cooperationNeedsType } })
/**
 * Takes the bounds as text in units of 万, as in the labels: '30' and '50' stand for 30-50万. A null
 * upper bound leaves the range open.
 */
const range = (label: string, budget: string, budgetMax: string | null) => ({ label, filter: { budget, budgetMax } })

/** The options of each filter, by the name on its tab. */
export const filterOptions: Record<string, FilterOption[]> = {
  合作方式: [mode('全部', null), mode('资源入股', 0), mode('合作经营', 1), mode('寻求合作', 2), mode('顾问咨询', 3)],
  项目预算: [
    range('全部', '', ''),
    range('0-30万（含）', '0', '30'),
    range('30-50万（含）', '30', '50'),
    range('50-100万（含）', '50', '100'),
    range('100-500万（含）', '100', '500'),
    range('500万以上', '500', null),
  ],
  发布者身份: [{ label: '全部', value: null }, ...publisherIdentities].map(({ label, value }) => ({ label, filter: { createUserIdentity: value } })),
}
