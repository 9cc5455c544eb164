/*
 * Maps a message's type to a fixed Chinese phrase, and falls back to the message's own content for
 * types without one.
 */
import { MessageType } from './message'

/**
 * A new type whose content is JSON needs an entry here, or the raw JSON becomes the line; TEXT (0)
 * has none, so its words show as written.
 */
const texts: Record<number, string> = {
  [MessageType.IMAGE]: '[图片]',
  [MessageType.VIDEO]: '[视频]',
  [MessageType.FILE]: '[文件]',
  [MessageType.AUDIO]: '[语音]',
  [MessageType.RECALL]: '撤回了一条消息',
  [MessageType.RTC_SETUP_VOICE]: '邀请您进行通话',
  [MessageType.RTC_SETUP_VIDEO]: '邀请您进行视频通话',
  [MessageType.RTC_GROUP_SETUP]: '邀请您加入通话',
  [MessageType.MSG_CARD_CONTRACT]: '合约卡片',
  [MessageType.MSG_CARD_CONTRACT_AMEND]: '邀请您修改合约',
  [MessageType.MSG_CARD_RULE_AMEND]: '空间规则修改',
  [MessageType.MSG_CARD_DISCUSS_VOTE]: '议事投票',
  [MessageType.MSG_CARD_DISCUSS_SCORE]: '议事评分',
  [MessageType.MSG_CARD_DISCUSS_FORM]: '议事表单',
}

/** The one line that stands for a message in a notification or a chat list. */
export const createNotifyContent = ({ type, content }: { type: number, content: string }): string => texts[type] ?? content
