import { MESSAGE_TYPE } from './enums'

const texts: Record<number, string> = {
  [MESSAGE_TYPE.IMAGE]: '[图片]',
  [MESSAGE_TYPE.VIDEO]: '[视频]',
  [MESSAGE_TYPE.FILE]: '[文件]',
  [MESSAGE_TYPE.AUDIO]: '[语音]',
  [MESSAGE_TYPE.RECALL]: '撤回了一条消息',
  [MESSAGE_TYPE.RTC_SETUP_VOICE]: '邀请您进行通话',
  [MESSAGE_TYPE.RTC_SETUP_VIDEO]: '邀请您进行视频通话',
  [MESSAGE_TYPE.RTC_GROUP_SETUP]: '邀请您加入通话',
  [MESSAGE_TYPE.MSG_CARD_CONTRACT]: '合约卡片',
  [MESSAGE_TYPE.MSG_CARD_CONTRACT_AMEND]: '邀请您修改合约',
  [MESSAGE_TYPE.MSG_CARD_RULE_AMEND]: '空间规则修改',
  [MESSAGE_TYPE.MSG_CARD_DISCUSS_VOTE]: '议事投票',
  [MESSAGE_TYPE.MSG_CARD_DISCUSS_SCORE]: '议事评分',
  [MESSAGE_TYPE.MSG_CARD_DISCUSS_FORM]: '议事表单',
}

/** The one line that stands for a message in a notification or a chat list. */
export const createNotifyContent = ({ type, content }: { type: number, content: string }): string => texts[type] ?? content
