import { computed, onScopeDispose, toRaw, toValue, watch, type MaybeRefOrGetter } from 'vue'
import { TalkType } from '@/api/talk'
import { useRecord } from '@/composables/useRecord'
import { collectBursts } from '@/store/bursts'
import { chatStore } from '@/store/chatStore'
import { industryStore, type TalkChat } from '@/store/industryStore'
import { addChatData, joinTalksWithChats } from '@/store/talkChats'

const { CIRCLE, CONSULTING, TRADE_CHANCE } = TalkType
const kinds = {
  '': { types: [CIRCLE, CONSULTING, TRADE_CHANCE], publish: industryStore.setChats_OppoAndProAndCircle },
  proType: { types: [CONSULTING, TRADE_CHANCE], publish: industryStore.setChats_OppoAndPro },
  circleType: { types: [CIRCLE], publish: industryStore.setChats_Circle },
} satisfies Record<string, { types: TalkType[], publish: (chats: TalkChat[]) => void }>

/** The empty text stands for all business chats. */
export type BusinessChatKind = keyof typeof kinds

/** The user's business chats of one kind, the newest first. They follow the messages, and `industryStore` counts what is unread in them. */
export function useBusinessChats(kind: MaybeRefOrGetter<BusinessChatKind> = '') {
  const groupChats = computed(() => chatStore.chats.filter(chat => chat.type === 'GROUP' && chat.targetId && !chat.delete))
  const { record: talks, failed, reload } = useRecord(() => industryStore.getProConListBy(kinds[toValue(kind)].types))
  const rows = computed(() => {
    // Joining writes into the talks, so it gets copies.
    const copies = talks.value?.map(talk => ({ ...talk }))
    return copies && joinTalksWithChats(copies, groupChats.value).sort((a, b) => (b.lastSendTime || 0) - (a.lastSendTime || 0))
  })

  watch(() => toValue(kind), reload, { immediate: true })
  // After a time without a network, many new chats can come at once.
  const reloads = collectBursts(1000, reload)
  onScopeDispose(reloads.clear)
  watch(() => groupChats.value.map(({ targetId }) => targetId).join(), () => reloads.add())
  watch(rows, (shown) => {
    // Merging reads each field of each chat, which is slow on reactive ones.
    if (shown) kinds[toValue(kind)].publish(addChatData(groupChats.value.map(toRaw), shown) as TalkChat[])
  })

  return { rows, failed, reload }
}
