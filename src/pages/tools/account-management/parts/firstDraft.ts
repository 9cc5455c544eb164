import { saveMerchantDraft, type MerchantApplication } from '@/api/merchant'
import type { Id } from '@/common/call'
import { isSame } from '@/common/isSame'
import { isUnanswered } from '@/common/answers'
import { getRecord, removeStorage, setRecord } from '@/platform/storage'

/**
 * A new application gets its id only with the answer to the first 暂存. If that answer is lost, the next 暂存 must not make a second draft.
 * So the first request is kept until the form is left, and sent again just as it was. The back end answers it with the draft that it has made.
 */
type FirstDraft = MerchantApplication & { requestId: string }

declare module '@/platform/storage' {
  interface StoredRecords { 'merchant-first-draft': FirstDraft }
}

const key = 'merchant-first-draft'
const findSent = () => {
  const sent = getRecord(key)
  return sent.requestId ? sent as FirstDraft : undefined
}

export const forgetFirstDraft = (): void => removeStorage(key)

async function send(draft: FirstDraft): Promise<Id> {
  try {
    return await saveMerchantDraft(draft)
  }
  catch (reason) {
    if (!isUnanswered(reason)) forgetFirstDraft()
    throw reason
  }
}

/** The id of the draft that this form has made, if it has sent one. */
export async function findDraftId(): Promise<Id | undefined> {
  const sent = findSent()
  return sent && send(sent)
}

/** The same for a form that has just been opened. A draft for another enterprise or industry isn't its own. */
export async function resumeDraft({ entId, industryId }: MerchantApplication): Promise<Id | undefined> {
  const sent = findSent()
  if (sent && isSame(sent.entId, entId) && isSame(sent.industryId, industryId)) return send(sent)
  forgetFirstDraft()
}

export function fileDraft(draft: FirstDraft): Promise<Id> {
  setRecord(key, draft)
  return send(draft)
}
