/*
 * Maps a credential's numeric type to what is shown and opened for it. The lookup gives undefined
 * for a number without an entry, so callers need a fallback.
 */
import { CredentialType } from '@/api/credential'
import type { PagePath } from '@/pages'

/**
 * Its literal type is part of the type of `page`: a path outside this folder, or one that isn't a
 * `PagePath`, doesn't compile.
 */
const folder = 'pages/personal-center/credential'

/** The name, picture and details page of each type of credential. */
export const credentialTypes: Record<number, { name: string, picture: string, page: Extract<PagePath, `${typeof folder}/${string}-credential-details`> } | undefined> = {
  [CredentialType.ADMISSION]: { name: '准入权', picture: '/static/home/access@2x.png', page: `${folder}/admission-credential-details` },
  [CredentialType.GOVERNANCE]: { name: '治理权', picture: '/static/home/governan@2x.png', page: `${folder}/governance-credential-details` },
  [CredentialType.OPERATION]: { name: '运营权', picture: '/static/home/operation@2x.png', page: `${folder}/operation-credential-details` },
}
