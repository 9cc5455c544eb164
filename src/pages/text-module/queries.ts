/*
 * Types the queries of the text module and template pages; both need a module type.
 */
import type { Id } from '@/common/call'
import type { TextModuleType } from '@/utils/contractText'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/text-module/text-module': { contractId: Id, moduleType: TextModuleType }
    'pages/template-content/template-content': { id: Id, moduleType: TextModuleType }
  }
}
