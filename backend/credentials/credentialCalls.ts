import { parties } from '@/api/contractMember'
import {
  ANY_CREDENTIAL,
  CredentialStatus,
  CredentialType,
  findCredentials,
  findOperationSpaces,
  getContractCredentials,
  getCredential,
  getCredentialFilters,
  getMemberCredentialStats,
  getNewCredentials,
  getOwnCredentialStats,
  type CredentialStats,
} from '@/api/credential'
import { SpaceType, spaceTypeNames } from '@/api/space'
import { mustBeMember, spaceIdOf } from '../contracts/contracts.ts'
import { pageOf, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { Spaces } from '../spaces/spaces.ts'
import type { User } from '../users/records.ts'
import { announceCredentials } from './credentials.ts'
import type { Credential } from './records.ts'
import { statusOf, toCredential, toOperationSpace } from './views.ts'

const typeOfTab = { governance: CredentialType.GOVERNANCE, operation: CredentialType.OPERATION, access: CredentialType.ADMISSION }

interface Holder { userId?: number, spaceId?: number }
interface Filters extends Holder { spaceTypeFilter: number, statusFilter: number }

export function credentialCalls(api: Api): void {
  const credentials = api.world.table('credentials')
  const spaces = new Spaces(api)

  /** Another person's credentials are open only to those who share a space with him, and only that space's. */
  function findHeld(user: User, { userId = user.id, spaceId }: Holder): Credential[] {
    const sharesSpace = !!spaceId && [user.id, userId].every(id => spaces.homeOf(id, spaceId))
    if (userId !== user.id && !sharesSpace) throw new Refusal('无权查看该成员的凭证')
    return credentials.filter(row => row.userId === userId && (!spaceId || row.spaceId === spaceId))
  }

  /** The valid ones come first, and among those the newest. */
  const findFiltered = (user: User, type: CredentialType, { spaceTypeFilter, statusFilter, ...holder }: Filters) => findHeld(user, holder)
    .filter(row => row.type === type && [ANY_CREDENTIAL, row.spaceType].includes(spaceTypeFilter) && [ANY_CREDENTIAL, statusOf(row)].includes(statusFilter))
    .sort((a, b) => statusOf(b) - statusOf(a) || b.startTime - a.startTime)

  function count(held: Credential[]): CredentialStats {
    const countOf = (type: CredentialType) => held.filter(row => row.type === type).length
    return {
      governanceCredentials: countOf(CredentialType.GOVERNANCE),
      operationCredentials: countOf(CredentialType.OPERATION),
      accessCredentials: countOf(CredentialType.ADMISSION),
    }
  }

  api.answer(getNewCredentials, { spaceId: read.id }, (user, { spaceId }) => announceCredentials(api, user.id, row => row.spaceId === spaceId))

  api.answer(getContractCredentials, { contractId: read.id }, (user, { contractId }) => {
    const { contract } = mustBeMember(api, user.id, contractId)
    const spaceIds = parties.map(party => spaceIdOf(api, contract, party))
    return announceCredentials(api, user.id, ({ spaceId }) => spaceIds.includes(spaceId))
  })
  api.answer(getOwnCredentialStats, {}, user => count(findHeld(user, {})))
  api.answer(getMemberCredentialStats, { spaceId: read.id, userId: read.id }, (user, holder) => count(findHeld(user, holder)))

  api.answer(getCredentialFilters, { tabType: read.oneOf(['governance', 'operation', 'access']) }, (_user, { tabType }) => {
    const all = { label: '全部', value: ANY_CREDENTIAL }
    // Projects have no position contracts.
    const kinds = Object.values(SpaceType).filter(kind => tabType !== 'operation' || kind !== SpaceType.PROJECT)
    return {
      spaceTypeOptions: [all, ...kinds.map(value => ({ label: spaceTypeNames[value], value }))],
      statusOptions: [all, { label: '正常', value: CredentialStatus.VALID }, { label: '失效', value: CredentialStatus.INVALID }],
    }
  })

  const listReaders = {
    ...read.paging,
    spaceTypeFilter: read.optional(read.oneOf({ ANY_CREDENTIAL, ...SpaceType }), ANY_CREDENTIAL),
    statusFilter: read.optional(read.oneOf({ ANY_CREDENTIAL, ...CredentialStatus }), ANY_CREDENTIAL),
    spaceId: read.optional(read.id),
    userId: read.optional(read.id),
  }

  api.answer(findCredentials, { ...listReaders, tabType: read.oneOf(['governance', 'access']) }, (user, query) =>
    pageOf(findFiltered(user, typeOfTab[query.tabType], query).map(row => toCredential(api, row)), query))

  api.answer(findOperationSpaces, listReaders, (user, query) => {
    const found = findFiltered(user, CredentialType.OPERATION, query)
    const spaceIds = [...new Set(found.map(({ spaceId }) => spaceId))]
    return pageOf(spaceIds.map(id => toOperationSpace(api, found.filter(({ spaceId }) => spaceId === id))), query)
  })

  api.answer(getCredential, { id: read.id }, (user, { id }) => {
    const credential = credentials.get(id)
    if (!credential || !findHeld(user, credential).includes(credential)) throw new Refusal('凭证不存在')
    return toCredential(api, credential)
  })
}
