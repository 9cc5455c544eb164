import { z } from 'zod'
import { isInForce } from '@/api/contract'
import { ConfirmStep } from '@/api/contractSigning'
import { WS_CMD } from '@/common/commands'
import type { Api } from '../core/api.ts'
import type { Connection } from '../core/hub.ts'
import { read } from '../core/read.ts'
import { findContractMember, getEditableContract, mustBeMember } from './contracts.ts'
import { getModule, toModule } from './modules.ts'
import type { Contract } from './records.ts'
import { roomOf, roomsOf, tellPartiesChanged } from './rooms.ts'
import { toModuleUser } from './subject.ts'

const APP_TERMINAL = 3

const optUser = read.optional(read.object({ terminal: read.optional(read.integer(0, 9), APP_TERMINAL) }), { terminal: APP_TERMINAL })
/** The conversation of a contract is the document "12-chat". */
const conversation = z.string().regex(/^\d+-chat$/).transform(docId => Number.parseInt(docId))
/** A step comes as the JSON text '{"type":1}'. */
const step = z.preprocess(text => /"type":\s*(\d+)/.exec(String(text))?.[1], read.oneOf(ConfirmStep))

/** A step is passed on only while it is true, so nobody can announce a signature that didn't happen. */
const isTrue: Record<ConfirmStep, (contract: Contract, isDissolved: boolean) => boolean> = {
  [ConfirmStep.SUBMITTED]: ({ sts }) => sts === 'CONFIRMING',
  [ConfirmStep.BACK_TO_EDIT]: ({ sts }) => sts === 'EDITING',
  [ConfirmStep.BOTH_CONFIRMED]: ({ sts }) => isInForce(sts),
  [ConfirmStep.ENTRY_REJECTED]: (_, isDissolved) => isDissolved,
  [ConfirmStep.REFRESH]: () => true,
}

/** People who have the same contract open see what the others do to it. Who sends a frame is known from the socket's login alone. */
export function coediting(api: Api): void {
  const { world, hub } = api
  const dissolved = world.table('dissolvedContracts')

  function toOptUser({ userId }: Connection, { terminal }: { terminal: number }) {
    const { nickName, headImageUrl } = toModuleUser(api, userId)
    return { id: userId, terminal, userName: nickName, headImage: headImageUrl }
  }

  /** Whoever has left a contract or refused to join it announces that himself, after his request. All other news needs a member. */
  function findAnnounced({ userId }: Connection, contractId: number, isAboutLeaving: boolean): Contract | undefined {
    const contract = world.table('contracts').get(contractId) ?? dissolved.get(contractId)
    return findContractMember(api, contractId, userId) || (isAboutLeaving && contract?.formerUserIds.includes(userId)) ? contract : undefined
  }

  function leaveRooms(connection: Connection, exceptId?: number) {
    for (const room of roomsOf(api).values()) if (room.contractId !== exceptId) room.leave(connection)
  }

  hub.onClose(leaveRooms)
  api.events.on('contractMemberLeft', ({ contract, userId }) => {
    const room = roomOf(api, contract.id)
    for (const connection of room.present) if (connection.userId === userId) room.leave(connection)
    tellPartiesChanged(api, contract)
  })

  hub.onFrame(WS_CMD.PAGE_PRESENCE, { docId: read.id, viewStatus: read.oneOf([0, 1]) }, (from, { docId, viewStatus }) => {
    if (!viewStatus) return roomsOf(api).get(docId)?.leave(from)
    mustBeMember(api, from.userId, docId)
    leaveRooms(from, docId)
    const room = roomOf(api, docId)
    room.present.add(from)
    room.tellLocks()
  })

  hub.onFrame(WS_CMD.START_EDIT, { docId: read.id, regionId: read.id, optUser }, (from, { docId, regionId, optUser }) => {
    const contract = getEditableContract(api, from.userId, docId)
    const extFiled = JSON.stringify(toModule(contract, getModule(api, regionId, { contractId: docId })))
    const room = roomOf(api, docId)
    room.present.add(from)
    room.lock({ connection: from, regionId, extFiled, optUser: toOptUser(from, optUser) })
  })

  hub.onFrame(WS_CMD.STOP_EDIT, { docId: read.id, regionId: read.id }, (from, { docId, regionId }) => {
    roomsOf(api).get(docId)?.unlock(lock => lock.regionId === regionId && lock.connection === from)
  })

  hub.onFrame(WS_CMD.MODULE_CHANGE, { docId: read.id, regionId: read.id, optUser }, (from, { docId, regionId, optUser }) => {
    const module = getModule(api, regionId, { contractId: docId })
    const contract = findAnnounced(from, docId, module.type === 'SUBJECT')
    if (!contract || dissolved.get(docId)) return
    const extFiled = JSON.stringify(toModule(contract, module))
    roomOf(api, docId).tell(WS_CMD.MODULE_CHANGE, { regionId, groupId: contract.groupId, extFiled, optUser: toOptUser(from, optUser) })
  })

  hub.onFrame(WS_CMD.SIGN_CONFIRM, { docId: read.id, extFiled: step, optUser }, (from, { docId, extFiled: type, optUser }) => {
    const contract = findAnnounced(from, docId, type === ConfirmStep.ENTRY_REJECTED)
    if (!contract || !isTrue[type](contract, !!dissolved.get(docId))) return
    const frame = { confirmType: 'SIGN_CONFIRM', groupId: contract.groupId, extFiled: JSON.stringify({ type }), optUser: toOptUser(from, optUser) }
    roomOf(api, docId).tell(WS_CMD.SIGN_CONFIRM, frame)
  })

  // This frame takes nobody out of a contract. It only brings the news to those who are out.
  hub.onFrame(WS_CMD.REMOVE_PEOPLE, { docId: conversation, userIds: read.list(read.id) }, (from, { docId, userIds }) => {
    const contract = findAnnounced(from, docId, true)
    for (const userId of new Set(userIds)) if (contract?.formerUserIds.includes(userId)) hub.send(userId, WS_CMD.EXIT_CONTRACT, { docId })
  })
}
