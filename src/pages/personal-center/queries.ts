declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/personal-center/set-security-password': { type: 1 | 2, redirect?: boolean }
  }
}
