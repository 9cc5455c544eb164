import type { Id } from '@/common/call'
import type { DiscussionPlace } from '@/utils/linkedDiscussion'

/** Without `formId` the form is new, and made for the discussion. Otherwise `groupId` and `msgId` name the chat card from which it was opened. */
interface FormQuery extends Partial<DiscussionPlace> { formId?: Id, fileName?: string, msgId?: Id }

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/discussion/form/financial-product-form': FormQuery
    'pages/discussion/form/project-info-form': FormQuery
  }
}
