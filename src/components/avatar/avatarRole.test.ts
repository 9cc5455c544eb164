import { expect, test } from 'vitest'
import { getAvatarRole } from './avatarRole'

const types = ['CONT_ENT_JOB', 'CONT_ORG', 'CONT_ORG_JOB', 'CONT_PRO', 'CONT_INDUSTRY', 'CONT_OTHER']

test.each([
  ['', [0, 0, 0, 0, 0, 0]],
  ['USER', [0, 0, 0, 0, 0, 0]],
  ['INITIATOR', [0, 1, 0, 1, 0, 0]],
  ['PARTY_A USER', [2, 2, 2, 2, 2, 0]],
  ['USER PARTY_B', [3, 3, 3, 3, 3, 0]],
  ['PARTY_A AGENT', [5, 5, 0, 5, 5, 0]],
  ['PARTY_B AGENT', [4, 4, 4, 4, 4, 0]],
  ['AUTHORIZER PARTY_B', [0, 0, 8, 0, 8, 0]],
  ['INITIATOR PARTY_A', [14, 14, 14, 14, 14, 0]],
  ['INITIATOR AGENT PARTY_A', [12, 12, 14, 12, 12, 0]],
  ['AGENT PARTY_A AUTHORIZER', [6, 11, 11, 5, 6, 0]],
  ['AGENT PARTY_B AUTHORIZER', [4, 15, 15, 4, 15, 0]],
  ['INITIATOR PARTY_B USER AGENT', [3, 16, 3, 3, 3, 0]],
  ['PARTY_A INITIATOR AGENT AUTHORIZER', [10, 12, 11, 12, 10, 0]],
])('someone tagged "%s" has the badge of each contract type', (tags, expected) => {
  expect(types.map(type => getAvatarRole(tags.split(' '), type))).toEqual(expected)
})

test('without tags there is no badge', () => expect(getAvatarRole(undefined, 'CONT_PRO')).toBe(0))
