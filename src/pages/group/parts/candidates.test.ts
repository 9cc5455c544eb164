import { expect, test } from 'vitest'
import type { InviteCandidate } from '@/api/invite'
import { SpaceTypeText } from '@/api/space'
import { inviteStore } from '@/store/inviteStore'
import { userStore } from '@/store/userStore'
import { isRefused } from './candidates'

const { ORGANISATION, PROJECT, ENTERPRISE } = SpaceTypeText
const naturalPerson = { inOpe: true, isInternal: true }

test.each([
  ['the user', { userId: '1' as never }, { spaceType: PROJECT }, true],
  ['anybody else', {}, { spaceType: PROJECT }, false],
  ['a natural person as a project\'s representative', naturalPerson, { spaceType: PROJECT }, true],
  ['the same as a member', naturalPerson, { spaceType: PROJECT, userTag: 'USER' }, false],
  ['the same from outside', { isInternal: true }, { spaceType: PROJECT }, false],
  ['the same for an enterprise', naturalPerson, { spaceType: ENTERPRISE }, false],
  ['the same for an enterprise\'s position', naturalPerson, { spaceType: ENTERPRISE, isPostContract: true }, true],
  ['the same for an organisation\'s position', naturalPerson, { spaceType: ORGANISATION, isPostContract: true }, false],
] as const)('%s', (_, person, identity, isExpected) => {
  userStore.setUserInfo({ id: 1 })
  inviteStore.setInviteInfo({ inviteInfo: {}, inviteIdentity: { userTag: 'AGENT', isPostContract: false, ...identity } })
  expect(isRefused({ userId: 2, userName: '', nickName: '', ...person } as InviteCandidate)).toBe(isExpected)
})
