import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    /** The timeline names the motion by its `id`; a to-do (`fromDaiBan`) by its vote and its two types. */
    'pages/spaceGovernanceVote/spaceGovernanceVote': { voteId: Id, id?: Id, motionType?: number, parentMotionType?: number, fromDaiBan?: 1 }
  }
}
