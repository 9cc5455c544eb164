import type { SpaceContent } from '@/api/space'
import { getRecord, setRecord } from '@/platform/storage'

/** The space that the user works in, as far as it is known. Pages leave it for each other. */
export const getCurrentSpace = (): Partial<SpaceContent> => getRecord('current-space-data')
export const setCurrentSpace = (space: object): void => setRecord('current-space-data', space)
