import type { ModuleType } from '@/api/contractModule'
import { ConfirmStep } from '@/api/contractSigning'
import { WS_CMD } from '@/common/commands'
import type { Api } from '../core/api.ts'
import type { Connection } from '../core/hub.ts'
import { modulesOf, toModule } from './modules.ts'
import type { Contract } from './records.ts'

/** A module in someone's hands. `extFiled` and `optUser` are what the others are shown. */
export interface Lock { connection: Connection, regionId: number, extFiled: string, optUser: { id: number, terminal: number } }

/** The phones that have one contract open, and their locks. None of it outlives a socket, so none of it is stored. */
export class Room {
  readonly present = new Set<Connection>()
  locks: Lock[] = []

  constructor(readonly contractId: number) {}

  tell(cmd: number, data: object): void {
    for (const connection of this.present) connection.send(cmd, { docId: this.contractId, ...data })
  }

  /** Every change is told as the whole list, so a phone that missed a frame is right again with the next one. */
  tellLocks(): void {
    const docLockInfoList = this.locks.map(({ regionId, extFiled, optUser }) => ({ regionId, lockStatus: 1, extFiled, optUser }))
    this.tell(WS_CMD.PAGE_PRESENCE, { regionId: 'global', docLockInfoList })
  }

  /** The first one wins. The same person may take his lock over, as after a connection that has died unnoticed. */
  lock(wanted: Lock): void {
    const held = this.locks.find(({ regionId }) => regionId === wanted.regionId)
    if (!held) this.locks.push(wanted)
    else if (held.optUser.id === wanted.optUser.id && held.optUser.terminal === wanted.optUser.terminal) Object.assign(held, wanted)
    this.tellLocks()
  }

  unlock(test: (lock: Lock) => boolean): void {
    this.locks = this.locks.filter(lock => !test(lock))
    this.tellLocks()
  }

  leave(connection: Connection): void {
    if (this.present.delete(connection)) this.unlock(lock => lock.connection === connection)
  }
}

/** Tests run several back ends in one process, and each has its own rooms. */
const roomsByApi = new WeakMap<Api, Map<number, Room>>()

export function roomsOf(api: Api): Map<number, Room> {
  if (!roomsByApi.has(api)) roomsByApi.set(api, new Map())
  return roomsByApi.get(api)!
}

export function roomOf(api: Api, contractId: number): Room {
  const rooms = roomsOf(api)
  if (!rooms.has(contractId)) rooms.set(contractId, new Room(contractId))
  return rooms.get(contractId)!
}

/** Has the phones that show a contract load it again. It is for changes that no phone announces, such as those of a deadline. */
export function tellChanged(api: Api, contractId: number): void {
  roomOf(api, contractId).tell(WS_CMD.SIGN_CONFIRM, { confirmType: 'SIGN_CONFIRM', extFiled: JSON.stringify({ type: ConfirmStep.REFRESH }) })
}

/** The same for one module. The phone of `exceptId`, who has changed it, loads it by itself. */
export function tellModuleChanged(api: Api, contract: Contract, type: ModuleType, exceptId?: number): void {
  const module = toModule(contract, modulesOf(api, contract.id).find(own => own.type === type)!)
  const frame = { docId: contract.id, regionId: module.id, extFiled: JSON.stringify(module) }
  for (const connection of roomOf(api, contract.id).present) if (connection.userId !== exceptId) connection.send(WS_CMD.MODULE_CHANGE, frame)
}

/** No phone announces an invitation, nor a removal on the member pages. */
export const tellPartiesChanged = (api: Api, contract: Contract): void => tellModuleChanged(api, contract, 'SUBJECT')
