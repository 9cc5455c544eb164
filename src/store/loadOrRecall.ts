import type { Envelope } from '@/common/request'
import { chatStore } from './chatStore'

/** Loads a list and keeps a copy on the device. If the back end refuses the call, the copy is used, so that the user stays signed in. */
export async function loadOrRecall<Row>(key: string, load: () => Promise<Row[]>): Promise<Row[]> {
  try {
    const rows = await load()
    chatStore.keepRecord(key, rows)
    return rows
  }
  catch (reason) {
    if (typeof (reason as Envelope)?.code !== 'number') throw reason
    return (await chatStore.getRecord(key) as Row[] | undefined) ?? []
  }
}
