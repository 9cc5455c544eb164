import { WS_CMD } from '@/common/commands'
import type { Api } from '../core/api.ts'
import { findContractMember } from './contractCalls.ts'

interface Lock { contractId: number, userId: number, regionId: string, lockStatus: 1, extFiled: unknown, optUser: unknown }

/** People who have the same contract open see what the others do to it. */
export function coeditingCalls(api: Api): void {
  const { world, hub } = api
  /** The contract that each person has opened last. */
  const opened = new Map<number, number>()
  let locks: Lock[] = []

  const isMember = (userId: number, contractId: number) => !!findContractMember(api, contractId, userId)
  function tell(contractId: number, cmd: number, data: object) {
    for (const [userId, id] of opened) if (id === contractId) hub.send(userId, cmd, data)
  }
  function tellLocks(contractId: number) {
    const docLockInfoList = locks.filter(lock => lock.contractId === contractId && hub.isOnline(lock.userId))
    tell(contractId, WS_CMD.PAGE_PRESENCE, { docId: contractId, regionId: 'global', docLockInfoList })
  }

  /** The conversation of a contract ("12-chat") is no number: nothing of it is relayed. */
  const on = (cmd: number, handle: (userId: number, contractId: number, data: any) => void, mayTell = isMember) => hub.on(cmd, (userId, data) => {
    const contractId = Number(data?.docId)
    if (mayTell(userId, contractId)) handle(userId, contractId, { ...data, optUser: { ...data.optUser, id: userId } })
  })

  on(WS_CMD.PAGE_PRESENCE, (userId, contractId, { viewStatus }) => {
    if (viewStatus) opened.set(userId, contractId)
    else opened.delete(userId)
    tellLocks(contractId)
  })

  for (const cmd of [WS_CMD.START_EDIT, WS_CMD.STOP_EDIT]) {
    on(cmd, (userId, contractId, { regionId, extFiled, optUser }) => {
      locks = locks.filter(lock => lock.userId !== userId || lock.contractId !== contractId || lock.regionId !== String(regionId))
      if (cmd === WS_CMD.START_EDIT) locks.push({ contractId, userId, regionId: String(regionId), lockStatus: 1, extFiled, optUser })
      tellLocks(contractId)
    })
  }

  /** Who was asked into a contract tells those inside how he has answered. */
  const isInvited = (userId: number, contractId: number) =>
    !!world.table('contractInvitations').find(row => row.contractId === contractId && row.userId === userId)
  for (const cmd of [WS_CMD.MODULE_CHANGE, WS_CMD.SIGN_CONFIRM]) {
    on(cmd, (_userId, contractId, data) => tell(contractId, cmd, data), (...ids) => isMember(...ids) || isInvited(...ids))
  }

  // This takes nobody out of a contract; it only brings the news to those who are out.
  hub.on(WS_CMD.REMOVE_PEOPLE, (_userId, data) => {
    const contractId = Number.parseInt(data?.docId)
    for (const userId of (data?.userIds as unknown[] ?? []).map(Number)) {
      if (opened.get(userId) === contractId && !isMember(userId, contractId)) hub.send(userId, WS_CMD.EXIT_CONTRACT, { docId: contractId })
    }
  })
}
