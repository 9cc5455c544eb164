import { removeStorage, type StoredKey } from '@/platform/storage'

/** The user's place and roles in a space, identity numbers, bank data, and the credentials that the security password guards. */
const privateKeys: StoredKey[] = [
  'user-info',
  'current-space-data',
  'current-space-details-data',
  'current-pro-unit',
  'merchant-activation-data',
  'merchant-first-draft',
  'current-admission-credential-details-data',
  'current-governance-credential-details-data',
  'current-operation-credential-details-data',
]

/** The pages that show these records don't ask whose they are, so the next user of the phone must not find them. */
export const forgetPrivateRecords = (): void => privateKeys.forEach(removeStorage)
