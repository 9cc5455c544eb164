import type { ChatMessage } from '@/api/message'

/** What a frame of a private, group or system message carries. The fields that a control message leaves out are empty or 0. */
export interface MessageFrame extends ChatMessage {
  /** In a LOADING frame: the cursor at which that pull began. Not every back end sends it. */
  pulledAfter?: number
}

/** A reader returns the value as the app uses it, or undefined for one of the wrong type. */
type Reader = (value: unknown) => unknown

/** A back end may write its numbers as texts. */
const integer: Reader = (value) => {
  const number = typeof value === 'string' && /^-?\d+$/.test(value) ? Number(value) : value
  return Number.isSafeInteger(number) ? number : undefined
}
const text: Reader = value => typeof value === 'string' ? value : undefined
const flag: Reader = value => typeof value === 'boolean' ? value : undefined
const integers: Reader = (value) => {
  const numbers = Array.isArray(value) ? value.map(integer) : undefined
  return numbers?.includes(undefined) ? undefined : numbers
}

const readers: Record<Exclude<keyof MessageFrame, 'selfSend'>, Reader> = {
  id: integer,
  tmpId: text,
  type: integer,
  content: text,
  sendId: integer,
  sendNickName: text,
  sendHeadImage: text,
  recvId: integer,
  groupId: integer,
  sendTime: integer,
  status: integer,
  atUserIds: integers,
  receipt: flag,
  receiptOk: flag,
  readedCount: integer,
  seqNo: integer,
  pulledAfter: integer,
}
const readerOf = new Map(Object.entries(readers))

const logFaulty = (field: string) => void console.error('at store/readMessage: 无法读取的消息', field)

/** Checks the fields of a message once, as it comes in by a frame or an answer, so that the stores and the pages can rely on their types. A faulty one is logged and gives nothing. */
export function readMessage(data: object): MessageFrame | undefined {
  const message: Record<string, unknown> = { id: 0, content: '', sendId: 0, sendTime: Date.now(), status: 0 }
  for (const field in data) {
    const read = readerOf.get(field)
    const given = data[field as keyof typeof data] as unknown
    if (!read || given === undefined || given === null) continue
    const value = read(given)
    if (value === undefined) return logFaulty(field)
    message[field] = value
  }
  return 'type' in message ? message as unknown as MessageFrame : logFaulty('type')
}
