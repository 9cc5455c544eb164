import { removeStorage, type StoredKey } from '@/platform/storage'

/** The user's place and roles in a space, identity numbers and bank data. */
const privateKeys: StoredKey[] = [
  'user-info',
  'current-space-data',
  'current-pro-unit',
  'merchant-first-draft',
]

/** The pages that show these records don't ask whose they are, so the next user of the phone must not find them. */
export const forgetPrivateRecords = (): void => privateKeys.forEach(removeStorage)
