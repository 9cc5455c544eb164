import { VoteOption } from '@/api/vote'

/** How a voter's option reads everywhere. */
export const optionLooks = {
  [VoteOption.NONE]: { word: '未投票', icon: 'ph-clock-fill', colour: 'text-warning-deep' },
  [VoteOption.AGREE]: { word: '同意', icon: 'ph-thumbs-up-fill', colour: 'text-brand-deep' },
  [VoteOption.OPPOSE]: { word: '反对', icon: 'ph-thumbs-down-fill', colour: 'text-danger-deep' },
}
