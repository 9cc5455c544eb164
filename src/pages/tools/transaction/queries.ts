import type { RequiredWarrant } from '@/api/opportunity'
import type { Id } from '@/common/call'

export interface ChosenCategory { id: Id, title: string }
export type ChosenWarrant = Pick<RequiredWarrant, 'id' | 'credentialName'>

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/tools/transaction/list': { fromPage?: 'leilan' }
    'pages/tools/transaction/view': { id: Id }
    'pages/tools/transaction/create': { id?: Id }
    /** For both pickers `data` is the form's present choice as JSON text. */
    'pages/tools/transaction/classify': { data?: string }
    'pages/tools/transaction/choice-warrant': { data?: string }
  }
}

declare module '@/platform/navigation' {
  interface PageMethods {
    checkClassify: (choice: { firstItem: ChosenCategory, secondItem: ChosenCategory }) => void
    checkWarrant: (warrants: ChosenWarrant[]) => void
  }
}
