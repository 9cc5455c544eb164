import type { Id } from '@/common/call'

/** Without `formId` the form is new. `groupId` and `msgId` name the chat card from which the form was opened. */
interface FormQuery { formId?: Id, fileName?: string, groupId?: Id, msgId?: Id }

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/discussion/form/financial-product-form': FormQuery
    'pages/discussion/form/project-info-form': FormQuery
  }
}
