/*
 * Loads regions level by level: the provinces first, then cities and areas, each by a `code`.
 */
import { call } from '@/common/call'

export interface Region {
  provinceCode: string
  provinceName: string
  cityCode: string
  cityName: string
  areaCode: string
  areaName: string
}

/**
 * One shared object: copy it before changing a field, or every user of the constant sees the
 * change.
 */
export const emptyRegion: Region = { provinceCode: '', provinceName: '', cityCode: '', cityName: '', areaCode: '', areaName: '' }

/** A province, a city or a district. */
export interface RegionEntry { code: string, name: string }

export const getProvinces = call.get<void, RegionEntry[]>('/user/provinces')
export const getCities = call.get<{ code: string }, RegionEntry[]>('/user/provinces/getCity/:code')
export const getAreas = call.get<{ code: string }, RegionEntry[]>('/user/provinces/getArea/:code')
