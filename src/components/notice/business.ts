/*
 * Carries out what the buttons on notices about leads, spaces, orders, merchants and tasks
 * promise. An act receives the notice and, where it needs one, the host that shows it, and takes
 * its ids from `contentData`. Acts that enter a space must store it as the current one before they
 * open the page, because the page's link carries no space id.
 */
import { answerLeadApplication, LeadAnswer, type LeadApplication } from '@/api/lead'
import type { MerchantData, OrderData, SpaceData, TaskData } from '@/api/noticeData'
import { SpaceType } from '@/api/space'
import { copyText } from '@/platform/clipboard'
import { openPage, replacePage } from '@/platform/navigation'
import { setCurrentSpace } from '@/store/currentSpace'
import { setListedKind } from '@/store/homePlace'
import { hasFinanceRights, openOrder, type OrderView } from '@/utils/finance'
import { openOwnTask } from '@/utils/task'
import type { Act, IndustryHost } from './notice'

export const refuseLead: Act<LeadApplication, IndustryHost> = async ({ contentData }, host) => {
  await answerLeadApplication({ id: contentData.id, status: LeadAnswer.REFUSE })
  // Reached only when the answer was accepted; a failed request rejects the act and leaves the
  // list as it was.
  await host.reload()
}
export const confirmLead: Act<LeadApplication, IndustryHost> = ({ contentData }, host) => host.confirmLead(contentData)

/** The data's own `spaceType` wins over the one that is given here. */
export const enterSpace = (spaceType: SpaceType): Act<SpaceData> => ({ contentData }) => {
  // The spread comes last, so an `id` in the data would likewise replace `spaceId`.
  setCurrentSpace({ spaceType, id: contentData.spaceId, ...contentData })
  return openPage('pages/space-details/space-details')
}

/** For whoever leaves an industry for the project. */
export const moveToProject: Act<SpaceData, unknown> = ({ contentData: { spaceId, opeId } }) => {
  // Unlike `enterSpace`, this fixes the type to PROJECT, whatever type the data carries.
  setCurrentSpace({ id: spaceId, opeId, spaceType: SpaceType.PROJECT })
  setListedKind(SpaceType.PROJECT)
  return replacePage('pages/space-details/space-details', { isBackIndex: 1 })
}

export const viewOrder = (view: OrderView): Act<OrderData> => ({ contentData: { id, spaceId } }) => openOrder(view, { id, spaceId })

export const openMerchant: Act<MerchantData> = async ({ contentData: { id, spaceId } }) => {
  // Without the account right for that space the act ends here and no page opens.
  if (!await hasFinanceRights(spaceId, 'hasAccount')) return
  await openPage('pages/tools/account-management/merchant-activation-see', { id, type: 'backlog', from: 'sysmessage' })
}
export const openMerchantSettings: Act<MerchantData> = async ({ contentData: { id, spaceId, industryId, industryName } }) => {
  if (!await hasFinanceRights(spaceId, 'hasAccount')) return
  await openPage('pages/tools/account-management/merchantBusiness', { id, industryId, name: industryName })
}

export const copy: Act = ({ content }) => copyText(content, '复制成功', { icon: 'success' })

export const viewTask = (role: 'executor' | 'checker'): Act<TaskData> => ({ contentData }) => openOwnTask(role, contentData)
