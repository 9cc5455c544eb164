declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/tools/economy-entity/entity': { source?: number }
    'pages/tools/economy-entity/become-economy': { source?: number }
  }
}
