/*
 * Presents the separate region properties of a record as a single value. Getter and setter work on
 * the record itself, so there is no second copy to keep in step.
 */
import { emptyRegion } from '@/api/region'
import type { Field } from '@/common/fields'
import { formatPlace } from '@/common/place'
import type { AddressSelection } from '../kz-address-cascader/kz-address-cascader.vue'

type RegionNames<Model> = { [Part in keyof AddressSelection]: keyof Model }

/**
 * Maps each part to itself, for records that use the standard names.
 */
const ownNames = Object.fromEntries(Object.keys(emptyRegion).map(part => [part, part]))

export const regionText = (region?: Partial<AddressSelection>): string => formatPlace([region?.provinceName, region?.cityName, region?.areaName])

/** The codes and names of a record's region as one field for `form-region`. `names` tells where a record keeps them under other names. */
export function regionField<Model extends object>(model: Model, names?: RegionNames<Model>): Field<AddressSelection | undefined> {
  const record = model as Record<string, string | undefined>
  const places = Object.entries(names ?? ownNames) as [keyof AddressSelection, string][]
  return {
    get value() {
      const region = Object.fromEntries(places.map(([part, name]) => [part, record[name] ?? ''])) as Required<AddressSelection>
      // The province code decides: without it the region counts as empty, even if other parts are
      // filled.
      return region.provinceCode ? region : undefined
    },
    set value(region) {
      // Setting undefined writes '' to every part.
      for (const [part, name] of places) record[name] = region?.[part] ?? ''
    },
  }
}
