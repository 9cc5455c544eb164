import { expect, test } from 'vitest'
import type { InviteCandidate } from '@/api/invite'
import { inviteStore } from '@/store/inviteStore'
import { userStore } from '@/store/userStore'
import { isRefused } from './candidates'

const [organisation, project, enterprise] = ['0', '1', '2']
const naturalPerson = { inOpe: true, isInternal: true }

test.each([
  ['the user', { userId: '1' as never }, { spaceType: project }, true],
  ['anybody else', {}, { spaceType: project }, false],
  ['a natural person as a project\'s representative', naturalPerson, { spaceType: project }, true],
  ['the same as a member', naturalPerson, { spaceType: project, userTag: 'USER' }, false],
  ['the same from outside', { isInternal: true }, { spaceType: project }, false],
  ['the same for an enterprise', naturalPerson, { spaceType: enterprise }, false],
  ['the same for an enterprise\'s position', naturalPerson, { spaceType: enterprise, isPostContract: true }, true],
  ['the same for an organisation\'s position', naturalPerson, { spaceType: organisation, isPostContract: true }, false],
] as const)('%s', (_, person, identity, isExpected) => {
  userStore.setUserInfo({ id: 1 })
  inviteStore.setInviteInfo({ inviteInfo: {}, inviteIdentity: { userTag: 'AGENT', isPostContract: false, ...identity } })
  expect(isRefused({ userId: 2, userName: '', nickName: '', ...person } as InviteCandidate)).toBe(isExpected)
})
