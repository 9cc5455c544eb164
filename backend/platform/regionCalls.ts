import { areaList } from '@vant/area-data'
import { getAreas, getCities, getProvinces, type RegionEntry } from '@/api/region'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'

/** The codes are those of the national standard: two digits each for province, city and district. */
const readCode = read.text(6).regex(/^\d{6}$/)
const readName = read.words(30)

/** Spread it into the input of a call that takes a region. */
export const readRegion = { provinceCode: readCode, provinceName: readName, cityCode: readCode, cityName: readName, areaCode: readCode, areaName: readName }

const list = (entries: Record<string, string>, start = ''): RegionEntry[] =>
  Object.entries(entries).filter(([code]) => code.startsWith(start)).map(([code, name]) => ({ code, name }))

export function regionCalls(api: Api): void {
  api.answer(getProvinces, {}, () => list(areaList.province_list))
  api.answer(getCities, { code: readCode }, (_user, { code }) => list(areaList.city_list, code.slice(0, 2)))
  api.answer(getAreas, { code: readCode }, (_user, { code }) => list(areaList.county_list, code.slice(0, 4)))
}
