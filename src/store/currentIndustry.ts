import type { Industry } from '@/api/system'
import { getRecord, keepPerTab, setRecord } from '@/platform/storage'

declare module '@/platform/storage' {
  interface StoredRecords { 'current-industry-data': Industry }
}
keepPerTab('current-industry-data')

/** The industry whose area was opened last. It is empty until the user has opened one. */
export const getCurrentIndustry = (): Partial<Industry> => getRecord('current-industry-data')
export const setCurrentIndustry = (industry: Industry): void => setRecord('current-industry-data', industry)
