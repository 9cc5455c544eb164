/**
 * Makes the file a module, so that the block below extends `Queries`.
 */
export {}

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/select-contract-rule/select-contract-rule': { moduleType: 'POST_RULE' }
  }
}
