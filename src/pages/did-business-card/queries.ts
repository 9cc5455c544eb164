declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/did-business-card/did-person-card': { isFrom?: 'H5' }
  }
}

export {}
