import type { ChatMessage, NewGroupMessage } from '@/api/message'
import { sendEvent } from '@/platform/events'
import { chatStore } from './chatStore'
import { readMessage } from './readMessage'
import { sendToChat } from './sending'

export const ContractTab = { CONVERSATION: 0, CONTRACT: 1 } as const

declare module '@/platform/events' {
  interface AppEvents {
    /** A card was posted into a group and has already been filed in its chat. */
    IM_INSERT_CARD_GROUP: ChatMessage
    /** Switches the visible contract chat to its contract view. */
    IM_SHOW_POP_GROUP: void
    /** Switches the visible contract chat to one of its two views. */
    TAB_CHANGE: number
    /** The user has returned from a vote or a rating, which may have ended meanwhile. */
    IM_BACK_DIS_VOTE: { voteId: number | string }
    IM_BACK_DIS_SCORE: { scoreId: number | string }
    /** A form that was opened from a card has a new name. */
    IM_UPDATE_CARD_FORM: {
      formId: number | string
      fileName: string
      fileTemplateId: number | string
      cardGroupId?: number | string
      cardMsgId?: number | string
    }
  }
}

/** Puts a message that was just sent from here into its own group's chat, whichever chat is open. */
export function fileSentMessage(answer: ChatMessage): void {
  const message = readMessage(answer)
  if (message) chatStore.insertMessage({ ...message, selfSend: true }, { type: 'GROUP', targetId: message.groupId! })
}

/** A card that fails stays in its chat like any failed message, and can be sent again from there. */
export async function sendGroupCard({ groupId, ...card }: Pick<NewGroupMessage, 'groupId' | 'type' | 'content'>): Promise<void> {
  const message = await sendToChat({ type: 'GROUP', targetId: groupId }, { ...card, atUserIds: [], receipt: false })
  if (message) sendEvent('IM_INSERT_CARD_GROUP', message)
}
