import { expect, test } from 'vitest'
import { countVotes, outcomeOf, VoteStatus, type Vote } from './vote'

test.each([
  ['nobody has voted', {}, 0, VoteStatus.ENDED],
  ['all agree', { supportCount: 2, supportRate: 1 }, 2, VoteStatus.PASSED],
  ['all oppose', { opposeCount: 2, opposeRate: 1 }, 2, VoteStatus.FAILED],
])('a vote whose zeros the back end leaves out is counted: %s', (_case, vote, count, outcome) => {
  expect([countVotes(vote as Vote), outcomeOf(vote as Vote)]).toEqual([count, outcome])
})
