declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/enterprise-authentication/enterprise-authentication': { isOnly?: boolean }
  }
}
