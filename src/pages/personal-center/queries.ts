/*
 * Types the queries of the two password pages; both need a `PasswordFlow`, and `redirect` is
 * accepted only for the security password.
 */
import type { PasswordFlow } from '@/utils/passwordFlow'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/personal-center/set-security-password': { type: PasswordFlow, redirect?: boolean }
    'pages/personal-center/set-login-password': { type: PasswordFlow }
  }
}
