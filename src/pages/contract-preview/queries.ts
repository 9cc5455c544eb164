import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/contract-preview/contract-preview': {
      id: Id
      /** A signed version. Without it the page shows the one signed last. */
      docId?: Id
      /** From the enterprise's contract tool it shows the contract as it is now. */
      from?: 'contractmanagement'
      /** 1 offers the contract's channel and its history. */
      type?: number
      /** The page is about this post of a project contract, or about the position of this person. */
      posId?: Id
      userDid?: string
    }
  }
}
