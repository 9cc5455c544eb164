/*
 * Finds the page that shows a space motion. `findMotionLink` derives the stage from the two type
 * numbers, then looks up the kind in `links` and picks its record or its vote page. It returns a
 * function and opens nothing itself, so a caller can tell beforehand whether a motion has a link.
 */
import { MotionKind, MotionStage, type SpaceMotion } from '@/api/sharedGovernance'
import { openPage } from '@/platform/navigation'

type Open = (motion: SpaceMotion) => unknown

/**
 * Shared by the three kinds that change a member's role. `vote` is optional in this type because
 * `links` uses it for rule changes too, which have a record page only.
 */
const roleChange: { record: Open, vote?: Open } = {
  record: ({ spaceId, opeId }) => openPage('pages/tools/project-member-management/change-log', { spaceId, opeId }),
  vote: ({ voteId, id }) => openPage('pages/spaceGovernanceVote/spaceGovernanceVote', { voteId: voteId!, id }),
}

const links: Record<number, typeof roleChange | undefined> = {
  [MotionKind.SETTINGS]: {
    record: ({ businessId }) => openPage('pages/space-set/space-set', { recordId: businessId }),
    vote: ({ voteId }) => openPage('pages/voting-details/voting-details', { voteId: voteId! }),
  },
  [MotionKind.REMOVE]: roleChange,
  [MotionKind.APPOINT]: roleChange,
  [MotionKind.DISMISS]: roleChange,
  [MotionKind.RULES]: { record: ({ spaceId, spaceType, opeId }) => openPage('pages/space-details/space-rule', { spaceId, spaceType, opeId }) },
}

/** The way to the page that shows a motion. A type that belongs to another kind has none. */
export function findMotionLink({ parentMotionType, motionType, isJump }: Pick<SpaceMotion, 'parentMotionType' | 'motionType' | 'isJump'>): Open | undefined {
  // The tens of `motionType` repeat the kind and the rest is the stage: 13 under kind 1 gives 3, a
  // vote stage, while 30 under kind 2 gives 10 and is refused.
  const stage = motionType - parentMotionType * 10
  // Only an explicit 0 forbids the jump; a missing `isJump` lets it through.
  if (isJump === 0 || stage < MotionStage.RECORD || stage > MotionStage.FAILED) return
  return links[parentMotionType]?.[stage === MotionStage.RECORD ? 'record' : 'vote']
}
