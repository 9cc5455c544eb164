import { areaList } from '@vant/area-data'
import { getAreas, getCities, getProvinces, type RegionEntry } from '@/api/region'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'

const list = (entries: Record<string, string>, start = ''): RegionEntry[] =>
  Object.entries(entries).filter(([code]) => code.startsWith(start)).map(([code, name]) => ({ code, name }))

export function regionCalls(api: Api): void {
  api.answer(getProvinces, {}, () => list(areaList.province_list))
  api.answer(getCities, { code: read.regionCode }, (_user, { code }) => list(areaList.city_list, code.slice(0, 2)))
  api.answer(getAreas, { code: read.regionCode }, (_user, { code }) => list(areaList.county_list, code.slice(0, 4)))
}
