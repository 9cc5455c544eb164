import { answerLeadApplication, LeadAnswer, type LeadApplication } from '@/api/lead'
import { BusinessStatus, NoticeStatus, type SystemMessageItem } from '@/api/notice'
import { SpaceType } from '@/api/space'
import type { ApplicationNotice } from '@/api/warrant'
import { relaunch, replacePage } from '@/platform/navigation'
import { setStorage } from '@/platform/storage'
import { setCurrentSpace } from '@/store/currentSpace'
import { openWarrantReview } from '@/utils/circles'

interface Host { reload: () => Promise<unknown>, confirmLead: (application: LeadApplication) => void }
type Act = (contentData: SystemMessageItem['contentData'], host: Host) => unknown

export interface NoticeButton { text: string, type?: 'info' | 'done', act?: Act }

const refuse: Act = async ({ id }, host) => {
  await answerLeadApplication({ id, status: LeadAnswer.REFUSE })
  await host.reload()
}

const agree: Act = (application, host) => host.confirmLead(application as LeadApplication)

const reviewWarrant: Act = contentData => openWarrantReview(contentData as ApplicationNotice)

const enterProject: Act = ({ spaceId, opeId }) => {
  setCurrentSpace({ id: spaceId, opeId, spaceType: SpaceType.PROJECT })
  setStorage('spaceActiveType', SpaceType.PROJECT)
  return replacePage('pages/space-details/space-details', { isBackIndex: 1 })
}

const offers: Record<string, NoticeButton[]> = {
  WTAPR: [{ text: '前往审核', act: reviewWarrant }],
  YCPRM: [{ text: '立即进入项目空间，开始工作', act: enterProject }],
  YCTSS: [{ text: '去看看其他项目', act: () => relaunch('pages/leilan/index') }],
}

const answers = { [BusinessStatus.AGREED]: '已同意', [BusinessStatus.REFUSED]: '已拒绝', [BusinessStatus.LAPSED]: '已失效' }

export function buttonsOf({ templateType, businessStatus, status }: SystemMessageItem): NoticeButton[] {
  if (templateType !== 'YCPRA') return offers[templateType] ?? []
  if (businessStatus !== BusinessStatus.PENDING) return [{ text: answers[businessStatus], type: 'done' }]
  return status === NoticeStatus.OPEN ? [{ text: '拒绝', type: 'info', act: refuse }, { text: '同意', act: agree }] : []
}
