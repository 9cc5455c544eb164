/**
 * Declares that the query of the scan-login page must carry an `authCode` string.
 */
declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/scan-login/scan-login': { authCode: string }
  }
}
