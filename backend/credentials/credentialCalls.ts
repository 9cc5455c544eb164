import { getNewCredentials } from '@/api/credential'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { announceCredentials } from './credentials.ts'

export function credentialCalls(api: Api): void {
  api.answer(getNewCredentials, { spaceId: read.id }, (user, { spaceId }) => announceCredentials(api, user.id, row => row.spaceId === spaceId))
}
