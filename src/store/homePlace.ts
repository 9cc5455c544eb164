/** Which tab the home page shows when the user comes back to it. It is stored, so that the app also starts there. */
import { SpaceType } from '@/api/space'
import { getStorage, setStorage } from '@/platform/storage'

declare module '@/platform/storage' {
  interface StoredValues {
    /** '0' stands for the spaces. */
    backIndexFrom: '0' | null
    /** The kind of space that is listed there. */
    spaceActiveType: `${SpaceType}`
  }
}

export const isHomeOnSpaces = (): boolean => getStorage('backIndexFrom') === '0'
export const getListedKind = (): `${SpaceType}` => getStorage('spaceActiveType') || `${SpaceType.PROJECT}`
export const setListedKind = (kind: SpaceType | `${SpaceType}`): void => setStorage('spaceActiveType', `${kind}`)

export function returnToSpaces(kind: SpaceType | `${SpaceType}`): void {
  setStorage('backIndexFrom', '0')
  setListedKind(kind)
}

export function returnToIndustries(): void {
  setStorage('backIndexFrom', null)
  setListedKind(SpaceType.PROJECT)
}
