/**
 * Types the message page's query, where 'push' is the one origin named.
 */
declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/system-message/system-message': { from?: 'push' }
  }
}
