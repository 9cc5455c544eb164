import type { ContractStatus } from '@/api/contract'
import { ChatScene } from '@/store/chat'

interface Look { text?: string, icon?: string, tone: string }

const conversation = { name: '沟通视图', icon: 'ph-chats-circle' }

/** The second view that a channel has beside its conversation. */
const views: Record<string, { name: string, icon: string }> = {
  [ChatScene.DISCUSSION]: { name: '议事视图', icon: 'ph-users-three' },
  [ChatScene.CONTRACT]: { name: '合同视图', icon: 'ph-file-text' },
  [ChatScene.VOTE]: { name: '投票视图', icon: 'ph-chart-bar-horizontal' },
}

/** Letters filled with a gradient. An icon beside them needs a colour of its own. */
const waiting = 'text-[transparent] bg-clip-text bg-signature'
const running = 'bg-warning-soft text-warning-deep'
const finished = 'bg-success-soft text-success'

const signing: Look = { text: '签约状态:签章中', icon: 'ph-stamp-fill', tone: running }
const signed: Look = { text: '签约完成', icon: 'ph-seal-check-fill', tone: finished }

const contractLooks: Record<ContractStatus, Look> = {
  EDITING: { text: '合同拟定中', icon: 'ph-pencil-simple-line', tone: running },
  CONFIRMING: { text: '签约确认中', icon: 'ph-handshake-fill', tone: running },
  PRE_SIGN: signing,
  START_SIGN: signing,
  SIGNING: signing,
  SIGNED_SUCCESS: signed,
  REDIT_CONFIRMING: signed,
}

const states: Record<string, Record<string, Look>> = {
  [ChatScene.DISCUSSION]: {
    ing: { text: '议事中', icon: 'ph-users-three-fill', tone: running },
    complate: { text: '议事完结', icon: 'ph-check-circle-fill', tone: finished },
  },
  [ChatScene.CONTRACT]: contractLooks,
  [ChatScene.VOTE]: {
    ing: { text: '投票中', icon: 'ph-chart-bar-horizontal-fill', tone: running },
    complate: { text: '投票已结束', icon: 'ph-chart-bar-horizontal-fill', tone: finished },
  },
}

/** The two tabs of a scene; none for a scene without a second view. */
export const getTabs = (scene: string) => views[scene] ? [conversation, views[scene]] : []

/** The look of the chosen tab: the scene's status if it has one, else the tab's name. */
export function getStatus(scene: string, sceneStatus: string, activeTab: number): Look {
  if (sceneStatus === 'default') {
    const tab = getTabs(scene)[activeTab]
    return { text: tab?.name, icon: tab && `${tab.icon} text-brand`, tone: waiting }
  }
  return states[scene]?.[sceneStatus] ?? { tone: '' }
}
