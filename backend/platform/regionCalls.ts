import { areaList } from '@vant/area-data'
import type { RegionEntry } from '@/api/user'
import type { Api } from '../core/api.ts'

/** The codes are those of the national standard: two digits each for province, city and district. */
const list = (entries: Record<string, string>, start = ''): RegionEntry[] =>
  Object.entries(entries).filter(([code]) => code.startsWith(start)).map(([code, name]) => ({ code, name }))

export function regionCalls(api: Api): void {
  api.get('/user/provinces', () => list(areaList.province_list))
  api.get('/user/provinces/getCity/:code', ({ params }) => list(areaList.city_list, params.code!.slice(0, 2)))
  api.get('/user/provinces/getArea/:code', ({ params }) => list(areaList.county_list, params.code!.slice(0, 4)))
}
