import type { ContractModule } from '@/api/contractModule'
import type { Id } from '@/common/call'
import { WS_CMD } from '@/common/commands'
import { sendMessage } from '@/common/wssocket'

/** Where a user edits. A module that he edits in the web console is locked in his app. */
export const Terminal = { APP: 3, CONSOLE: 4 } as const

export const ModuleLock = { FREE: 0, LOCKED: 1 } as const

/** Who edits a module. `extFiled` is the module as a JSON text. */
export interface DocLock { regionId: Id, lockStatus: number, extFiled?: string, optUser: { id: Id, terminal: number, userName?: string, headImage?: string } }

/** The socket frame that the parties of a contract exchange while they work on it. */
export interface ContractFrame {
  /** The contract's id; with "-chat" behind it, the contract's conversation. */
  docId?: Id
  /** A module's id, or "global". */
  regionId?: Id
  extFiled?: string
  optUser?: { id: Id }
  docLockInfoList?: DocLock[]
}

/** The command of each kind of frame, with the fields that belong to it. */
const kinds = {
  enterPage: { cmd: WS_CMD.PAGE_PRESENCE, viewStatus: 1 },
  leavePage: { cmd: WS_CMD.PAGE_PRESENCE, viewStatus: 0 },
  startEdit: { cmd: WS_CMD.START_EDIT, lockStatus: ModuleLock.LOCKED },
  stopEdit: { cmd: WS_CMD.STOP_EDIT, lockStatus: ModuleLock.FREE },
  moduleChange: { cmd: WS_CMD.MODULE_CHANGE },
  startConfirm: { cmd: WS_CMD.SIGN_CONFIRM, confirmType: 'SIGN_CONFIRM' },
  removePeople: { cmd: WS_CMD.REMOVE_PEOPLE },
}
export type FrameKind = keyof typeof kinds

export interface Sender { id?: Id, nickName?: string, headImageUrl?: string }
export interface FramePlace { docId?: Id, groupId?: Id, regionId?: Id, userIds?: Id[] }

/** A frame is sent once. While the socket is down it is lost, and the answer is false. */
export function sendContractFrame(kind: FrameKind, { id, nickName, headImageUrl }: Sender, place: FramePlace, ext: object = {}): boolean {
  const { cmd, ...fields } = kinds[kind]
  const optUser = { id, terminal: Terminal.APP, userName: nickName, headImage: headImageUrl }
  return sendMessage(JSON.stringify({ cmd, data: { ...place, ...fields, extFiled: JSON.stringify(ext), optUser } }))
}

/** A frame names a module without carrying its content, which can be a whole contract's text. */
export const toFrameModule = ({ id, contractId, moduleType, title, showFlag }: ContractModule) => ({ id, contractId, moduleType, title, showFlag })

/** Reads the record in `extFiled`. One that is no JSON text counts as empty. */
export function readExt<Ext>({ extFiled }: { extFiled?: string }): Partial<Ext> {
  try {
    return JSON.parse(extFiled || '{}') ?? {}
  }
  catch {
    return {}
  }
}
