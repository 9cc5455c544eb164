import type { Id } from '@/common/call'
import type { TextModuleType } from '@/utils/contractText'

declare module '@/platform/pageQueries' {
  interface Queries {
    /** With `disabled` the text is only read. */
    'pages/text-edit/text-edit': { contractId: Id, moduleType: TextModuleType, disabled?: true }
  }
}
