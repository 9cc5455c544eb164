import { expect, test } from 'vitest'
import type { ContractIdentity, ContractInfo } from '@/api/contract'
import { sendCallsWith } from '@/common/call'
import { setSpaceData } from './contractSpace'
import { getCurrentSpace } from './currentSpace'

const parties = { partyaId: 11, partyaEntId: 21, partyaSpaceId: 31, partybEntId: 22, partybSpaceId: 32 }

test.each([
  ['CONT_PRO', 'PARTY_A', [], 31],
  ['CONT_ORG', 'PARTY_B', [], 32],
  ['CONT_INDUSTRY', 'PARTY_B', [], 42],
  ['CONT_ENT_JOB', 'PARTY_B', [], 31],
  ['CONT_ORG_JOB', 'PARTY_B', ['AGENT'], 31],
  ['CONT_ORG_JOB', 'PARTY_A', ['AUTHORIZER'], 41],
])('in a %s, %s %j works in the space', async (contType, partyType, memberTagList, spaceId) => {
  /** By the end of the call's path. The back end can leave out the empty list of his memberships. */
  const answers: Record<string, unknown> = { 'get/21': { spaceId: 41 }, 'get/22': { spaceId: 42 }, [`content/${spaceId}`]: { id: spaceId } }
  sendCallsWith(async ({ url }) => answers[url.split('?')[0]!.split('/').slice(-2).join('/')])
  await setSpaceData({ ...parties, contType } as ContractInfo, { id: 1, partyType, memberTagList } as ContractIdentity)
  expect(getCurrentSpace()).toEqual({ id: spaceId })
})
