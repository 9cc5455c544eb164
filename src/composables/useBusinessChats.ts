import { computed, toValue, watch, type MaybeRefOrGetter } from 'vue'
import { TalkType } from '@/api/talk'
import { useRecord } from '@/composables/useRecord'
import { useTimers } from '@/composables/useTimers'
import { chatStore } from '@/store/chatStore'
import { industryStore, type TalkChat } from '@/store/industryStore'
import { addChatData, joinTalksWithChats } from '@/store/talkChats'

const { CIRCLE, CONSULTING, TRADE_CHANCE } = TalkType
const kinds = {
  '': { types: [CIRCLE, CONSULTING, TRADE_CHANCE], publish: industryStore.setChats_OppoAndProAndCircle },
  proType: { types: [CONSULTING, TRADE_CHANCE], publish: industryStore.setChats_OppoAndPro },
  circleType: { types: [CIRCLE], publish: industryStore.setChats_Circle },
} satisfies Record<string, { types: TalkType[], publish: (chats: TalkChat[]) => void }>

/** New chats come in bursts. The first of a burst runs the step at once, and all others share one run at the end of the pause. */
function useThrottled(pause: number, step: () => unknown): () => void {
  const { after } = useTimers()
  let isPaused = false
  let isDue = false

  return function run() {
    isDue = isPaused
    if (isPaused) return
    isPaused = true
    step()
    after(pause, () => {
      isPaused = false
      if (isDue) run()
    })
  }
}

/** The empty text stands for all business chats. */
export type BusinessChatKind = keyof typeof kinds

/** The user's business chats of one kind, the newest first. They follow the messages, and `industryStore` counts what is unread in them. */
export function useBusinessChats(kind: MaybeRefOrGetter<BusinessChatKind> = '') {
  const groupChats = computed(() => chatStore.chats.filter(chat => chat.type === 'GROUP' && chat.targetId && !chat.delete))
  const { record: talks, failed, reload } = useRecord(() => industryStore.getProConListBy(kinds[toValue(kind)].types))
  const rows = computed(() => talks.value
    && joinTalksWithChats(talks.value.map(talk => ({ ...talk })), groupChats.value).sort((a, b) => (b.lastSendTime || 0) - (a.lastSendTime || 0)))

  watch(() => toValue(kind), reload, { immediate: true })
  watch(() => groupChats.value.map(({ targetId }) => targetId).join(), useThrottled(1000, reload))
  watch(rows, () => rows.value && kinds[toValue(kind)].publish(addChatData(groupChats.value, rows.value) as TalkChat[]))

  return { rows, failed, reload }
}
