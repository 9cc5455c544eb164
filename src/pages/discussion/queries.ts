import type { DiscussionPlace } from '@/utils/linkedDiscussion'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/discussion/meeting-documents': DiscussionPlace
    'pages/discussion/vote/initiate-voting': DiscussionPlace
    'pages/discussion/score/initiate-rating': DiscussionPlace
    'pages/discussion/form/create-form': DiscussionPlace
    'pages/group/yishi-members': DiscussionPlace
  }
}
