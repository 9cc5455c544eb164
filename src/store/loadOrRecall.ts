import type { Envelope } from '@/common/request'
import { chatStore } from './chatStore'

/** A list from the back end, kept on the device for a back end that refuses it: that alone must not end the login. */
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
