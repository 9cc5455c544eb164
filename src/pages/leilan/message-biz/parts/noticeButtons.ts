/*
 * Chooses the buttons of a notice's card by the notice's template code. Each button that does
 * something carries an act, which receives the host, so the page that shows the card supplies the
 * reload and the confirmation of a lead. A code without an entry gives an empty list, and the card
 * then has no buttons.
 */
import { answerLeadApplication, LeadAnswer, type LeadApplication } from '@/api/lead'
import { BusinessStatus, NoticeStatus, type SystemMessageItem } from '@/api/notice'
import type { NoticeCode, NoticeData, SpaceData } from '@/api/noticeData'
import { SpaceType } from '@/api/space'
import type { CardButton } from '@/components/kit/cardButton'
import { relaunch, replacePage } from '@/platform/navigation'
import { setStorage } from '@/platform/storage'
import { setCurrentSpace } from '@/store/currentSpace'
import { openWarrantReview } from '@/utils/circles'

/**
 * What the buttons need from the page around them.
 */
interface Host { reload: () => Promise<unknown>, confirmLead: (application: LeadApplication) => void }

export type NoticeButton = CardButton<(host: Host) => unknown>

/**
 * There is no entry for PENDING, so the label may be read only after that status is ruled out.
 */
const answers = { [BusinessStatus.AGREED]: '已同意', [BusinessStatus.REFUSED]: '已拒绝', [BusinessStatus.LAPSED]: '已失效' }

function leadAnswers({ businessStatus, status, contentData: application }: SystemMessageItem<LeadApplication>): NoticeButton[] {
  // An answered application shows its outcome as a single button without an act.
  if (businessStatus !== BusinessStatus.PENDING) return [{ text: answers[businessStatus], type: 'done' }]
  // Still pending, but the notice is no longer open, so there is neither an outcome to show nor an
  // answer to give.
  if (status !== NoticeStatus.OPEN) return []
  return [
    { text: '拒绝', type: 'info', act: host => answerLeadApplication({ id: application.id, status: LeadAnswer.REFUSE }).then(() => host.reload()) },
    { text: '同意', act: host => host.confirmLead(application) },
  ]
}

/**
 * Makes the project the current space before the page is replaced, so that the space's page finds
 * it already set.
 */
function enterProject({ spaceId, opeId }: SpaceData) {
  setCurrentSpace({ id: spaceId, opeId, spaceType: SpaceType.PROJECT })
  setStorage('spaceActiveType', SpaceType.PROJECT)
  return replacePage('pages/space-details/space-details', { isBackIndex: 1 })
}

/**
 * The mapped type ties each code to its own data, so a handler that expects another notice's data
 * fails to compile.
 */
const kinds: { [Code in NoticeCode]?: (notice: SystemMessageItem<NoticeData[Code]>) => NoticeButton[] } = {
  YCPRA: leadAnswers,
  WTAPR: ({ contentData }) => [{ text: '前往审核', act: () => openWarrantReview(contentData) }],
  YCPRM: ({ contentData }) => [{ text: '立即进入项目空间，开始工作', act: () => enterProject(contentData) }],
  YCTSS: () => [{ text: '去看看其他项目', act: () => relaunch('pages/leilan/index') }],
}

/** The kind that is found by a notice's code fits that notice's data, which the compiler can't follow. */
export const buttonsOf = (notice: SystemMessageItem): NoticeButton[] => kinds[notice.templateType as NoticeCode]?.(notice as never) ?? []
