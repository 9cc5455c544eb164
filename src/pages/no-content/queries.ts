/**
 * Lets the no-content page be opened with an optional numeric `type`.
 */
declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/no-content/no-content': { type?: number }
  }
}
