import type { SpaceContent } from '@/api/space'
import { getRecord, setRecord } from '@/platform/storage'

/** The space that the user works in. It is stored, so that all pages share it; some fields may be missing. */
export const getCurrentSpace = (): Partial<SpaceContent> => getRecord('current-space-data')
export const setCurrentSpace = (space: object): void => setRecord('current-space-data', space)
