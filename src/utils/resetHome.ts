import { setStorage } from '@/platform/storage'

/** Makes the home page open on the industries next time, and its list of spaces on the projects. */
export function resetHome(): void {
  setStorage('backIndexFrom', null)
  setStorage('spaceActiveType', '1')
}
