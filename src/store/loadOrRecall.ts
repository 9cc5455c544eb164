import type { Envelope } from '@/common/answers'
import { chatStore } from './chatStore'

/** The copy of a list that the device holds. */
export const recall = async <Row>(key: string): Promise<Row[]> => (await chatStore.recallRecord(key) as Row[] | undefined) ?? []

/** Loads a list and keeps a copy on the device. If the back end refuses the call, the copy is used, so that the user stays signed in. */
export async function loadOrRecall<Row>(key: string, load: () => Promise<Row[]>): Promise<Row[]> {
  try {
    const rows = await load()
    chatStore.keepRecord(key, rows)
    return rows
  }
  catch (reason) {
    if (typeof (reason as Envelope)?.code !== 'number') throw reason
    return recall(key)
  }
}
