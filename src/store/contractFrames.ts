import type { UserInfo } from '@/api/user'
import { WS_CMD } from '@/common/commands'
import { sendMessage } from '@/common/wssocket'

type Id = number | string

/** Who edits a module; `extFiled` is the module as a JSON text. */
export interface DocLock { regionId: Id, lockStatus: number, extFiled?: string, optUser: { id: Id, terminal: number, headImage?: string } }

/** The socket frame that the parties of a contract exchange while they work on it. */
export interface ContractFrame {
  /** The contract; with "-chat" behind it its conversation. */
  docId?: Id
  /** A module. */
  regionId: Id
  extFiled?: string
  optUser?: { id: Id }
  docLockInfoList?: DocLock[]
}

/** The command of each kind and what belongs to it. Some are about the whole document and name no region. */
const kinds = {
  enterPage: { cmd: WS_CMD.PAGE_PRESENCE, viewStatus: 1 },
  leavePage: { cmd: WS_CMD.PAGE_PRESENCE, viewStatus: 0 },
  moduleChange: { cmd: WS_CMD.MODULE_CHANGE },
  startConfirm: { cmd: WS_CMD.SIGN_CONFIRM, confirmType: 'SIGN_CONFIRM', regionId: undefined },
  removePeople: { cmd: WS_CMD.REMOVE_PEOPLE, regionId: undefined },
}
export type FrameKind = keyof typeof kinds
type Sender = Partial<Pick<UserInfo, 'id' | 'nickName' | 'headImageUrl'>>

export function sendContractFrame(kind: FrameKind, { id, nickName, headImageUrl }: Sender, place: object, ext: object = {}): void {
  const { cmd, ...fields } = kinds[kind]
  const optUser = { id, terminal: 3, userName: nickName, headImage: headImageUrl }
  sendMessage(JSON.stringify({ cmd, data: { ...place, ...fields, extFiled: JSON.stringify(ext), optUser } }))
}
