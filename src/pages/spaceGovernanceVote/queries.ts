import type { Id } from '@/common/call'

declare module '@/platform/pageQueries' {
  interface Queries {
    'pages/spaceGovernanceVote/spaceGovernanceVote': { voteId: Id, motionType?: number, parentMotionType?: number, fromDaiBan?: 1 }
  }
}
