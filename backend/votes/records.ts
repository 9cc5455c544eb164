import type { RoleChangeType, VoteOption, VoteStatus } from '@/api/vote'
import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables {
    votes: StoredVote
    roleChanges: RoleChange
  }
}

declare module '../core/events.ts' {
  interface Events {
    /** The area of the vote's `kind` applies or drops its matter. */
    voteEnded: { vote: StoredVote }
  }
}

declare module '../core/deadlines.ts' {
  interface DeadlineKinds { vote: true }
}

/** One voter's place in a vote. */
export interface Ballot { userId: number, optionType: VoteOption, optionContent: string, voteTime?: number }

export interface StoredVote extends Row {
  kind: 'settings' | 'role' | 'discussion'
  /** The change record, role change or discussion vote that it decides. That id is also the `businessGroup` of its notices. */
  matterId: number
  /** Names the vote on the page of the stand-ins. */
  title: string
  spaceId: number
  /** A discussion's vote is open only to the people of this group; any other to the members of the space. */
  groupId?: number
  starterId: number
  /** The voters are fixed at the start; only those who leave or are dismissed without having voted drop out. */
  ballots: Ballot[]
  status: VoteStatus
  createTime: number
  expireTime: number
  overTime?: number
}

/** A proposal, put to a vote, to appoint, dismiss or remove a member. */
export interface RoleChange extends Row { type: RoleChangeType, userId: number, nodeId: number, spaceId: number, byId: number, createTime: number }
