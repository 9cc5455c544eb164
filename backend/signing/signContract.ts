import { isSignedAtProvider } from '@/api/contract'
import { WS_CMD } from '@/common/commands'
import { membersOf, spaceIdOf } from '../contracts/contracts.ts'
import { makeGuestFull } from '../contracts/guests.ts'
import type { Contract, Version } from '../contracts/records.ts'
import type { Api } from '../core/api.ts'
import { sendNotice } from '../notices/notices.ts'
import { Spaces } from '../spaces/spaces.ts'
import { markSigned } from '../spaces/structure.ts'
import { toContractInfo } from './contractInfo.ts'

function tellMembers(api: Api, contract: Contract) {
  const { id, type, name } = contract
  const contentData = { id, partyaSpaceId: spaceIdOf(api, contract, 'PARTY_A'), partybSpaceId: spaceIdOf(api, contract, 'PARTY_B') }
  for (const { userId } of membersOf(api, id)) {
    sendNotice(api, { userId, templateType: 'QYWCC', title: '签约完成', content: `「${name}」已由双方签署，开始执行`, contentData })
    // On the other road the app of whoever signs last tells the others.
    if (isSignedAtProvider(type)) api.hub.send(userId, WS_CMD.SIGN_SUCCESS, { docId: id })
  }
}

/** The only way to "SIGNED_SUCCESS". The caller has collected the signatures. */
export function signContract(api: Api, contract: Contract): Version {
  const { id: contractId, terms } = contract
  const signTime = Date.now()
  Object.assign(contract, { sts: 'SIGNED_SUCCESS', isSigned: true, signTime } satisfies Partial<Contract>)
  api.events.emit('contractSigning', { contract })
  const version = api.world.table('contractVersions').add(structuredClone({ contractId, signTime, terms, shown: toContractInfo(api, contract) }))

  if (contract.partybId) markSigned(api, new Spaces(api).getNode(contract.partybId))
  for (const member of membersOf(api, contractId)) makeGuestFull(api, contract, member)
  tellMembers(api, contract)
  api.events.emit('contractSigned', { contract, version })
  return version
}
