/*
 * Carries out what the buttons of business notices do: answer a lead application, enter a space,
 * or open orders, merchant pages and tasks. Each action reads its ids from the notice's
 * `contentData`. Some exports are actions themselves, while `enterSpace` and `viewOrder` take a
 * setting first and return the action.
 */
import { answerLeadApplication, LeadAnswer, type LeadApplication } from '@/api/lead'
import { copyText } from '@/platform/clipboard'
import { openPage } from '@/platform/navigation'
import { setCurrentSpace } from '@/store/currentSpace'
import { hasFinanceRights, openOrder, type OrderView } from '@/utils/finance'
import { openOwnTask, type TaskPlace } from '@/utils/task'
import type { Act } from './notice'

export const refuseProjectLead: Act = async ({ contentData }, host) => {
  // The answer must be stored before the reload, or the list would still show the open buttons. If
  // the call fails, the reload is skipped.
  await answerLeadApplication({ id: contentData.id, status: LeadAnswer.REFUSE })
  await host.reload()
}
export const confirmProjectLead: Act = ({ contentData }, host) => host.confirmLead(contentData as LeadApplication)

export const enterSpace = (spaceType: 1 | 2): Act => ({ contentData }) => {
  // The space is set before its page opens, since the page gets no id in its query.
  setCurrentSpace({ spaceType, id: contentData.spaceId, ...contentData })
  return openPage('pages/space-details/space-details')
}

export const viewOrder = (view: OrderView): Act => ({ contentData: { id, spaceId } }) => openOrder(view, { id, spaceId })

export const openMerchant: Act = async ({ contentData: { id, spaceId } }) => {
  // Without the account right the action ends here and no page opens.
  if (!await hasFinanceRights(spaceId, 'hasAccount')) return
  await openPage('pages/tools/account-management/merchant-activation-see', { id, type: 'backlog', from: 'sysmessage' })
}
export const openMerchantSettings: Act = async ({ contentData: { id, spaceId, industryId, industryName } }) => {
  if (!await hasFinanceRights(spaceId, 'hasAccount')) return
  await openPage('pages/tools/account-management/merchantBusiness', { id, industryId, name: industryName })
}

export const copy: Act = ({ content }) => copyText(content, '复制成功', { icon: 'success' })

/**
 * Only the code TSSWP opens the task as its executor; every other code opens it as the checker.
 */
export const viewTask: Act = ({ templateType, contentData }) => openOwnTask(templateType === 'TSSWP' ? 'executor' : 'checker', contentData as TaskPlace)
