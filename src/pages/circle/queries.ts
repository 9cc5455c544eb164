import type { PostPlace } from '@/api/circlePost'
import type { WarrantDefinition } from '@/api/warrant'
import type { Id } from '@/common/call'

interface InCircle { circleId: Id }

declare module '@/platform/pageQueries' {
  interface Queries {
    /**
     * With `credentialIds`, joined by commas, it recommends the circles that grant one of these warrants, which a trading opportunity requires.
     * `industryId` is that opportunity's, since a link or a scan can open one outside the current industry.
     */
    'pages/circle/work-circle/work-circle': { from?: 'leilanIndex', credentialIds?: string, industryId?: Id }
    'pages/circle/work-circle/search-work-circle': { industryId?: Id }
    'pages/circle/circle-home/index': { id: Id, isFrom?: 'h5' }
    'pages/circle/circle-home/detail': PostPlace
    'pages/circle/circle-share/circle-share': { id: Id }
    'pages/circle/circle-publish/circle-publish': InCircle & { postId?: Id, type?: 'edit' }
    'pages/circle/circle-search/index': { id: Id }
    'pages/circle/circle-search/result': { id: Id, keyword?: string }

    'pages/circle/manage/create-circle': { id?: Id }
    /** `ids` are the definitions that the circle has already, joined by commas. */
    'pages/circle/manage/choice-warrant': { ids?: string }
    'pages/circle/warrant/create-warrant': { id?: Id }
    'pages/circle/warrant/setting': InCircle

    'pages/circle/operations/circle-operation': InCircle
    'pages/circle/operations/circle-member': InCircle
    'pages/circle/operations/circle-review': InCircle
    'pages/circle/operations/warrant-approval-review': InCircle
    'pages/circle/operations/circle-profile-editing': InCircle
    /** With `isCertifyPersonalCenter` 0 the id is a membership's, otherwise a warrant application's. */
    'pages/circle/operations/personal': InCircle & { id: Id, isCertifyPersonalCenter?: 0 | 1 }
    'pages/circle/operations/training-setting': InCircle
    'pages/circle/operations/create-course': InCircle & { type: 'add' | 'edit', courseId?: Id }

    'pages/circle/training/training': { id: Id }
    'pages/circle/training/warrant-application': InCircle & { id: Id }
    /** `trainingType` is the label of the file's kind, such as "MP4". */
    'pages/circle/training/preview-files': { url: string, trainingType: string }

    'pages/leilan/my/my-circle': { userId: Id }
  }
}

declare module '@/platform/navigation' {
  interface PageMethods { addCircleWarrant: (definition: WarrantDefinition) => void }
}
