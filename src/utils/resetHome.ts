import { setStorage } from '@/platform/storage'

/** The home page shows the industries next time, and its list of spaces the projects. */
export function resetHome(): void {
  setStorage('backIndexFrom', null)
  setStorage('spaceActiveType', '1')
}
