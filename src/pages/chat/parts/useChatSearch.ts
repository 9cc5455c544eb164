import { computed, onScopeDispose, ref, shallowRef, watch, type Ref } from 'vue'
import { logFault } from '@/common/failures'
import type { Chat } from '@/store/chat'
import type { ArchivedMessage } from '@/store/chatArchive'
import type { ChatHistory } from '@/store/chatHistory'
import { chatStore } from '@/store/chatStore'

/** Searches a chat and shows what is found so far, since the older messages may have to come from the back end. Only the newest search counts. */
export function useChatSearch(chat: Ref<Chat | undefined>, search: (history: ChatHistory) => AsyncIterable<ArchivedMessage[]> | undefined) {
  const found = shallowRef<ArchivedMessage[]>()
  const isSearching = ref(false)
  const hasFailed = ref(false)
  let newest = 0
  onScopeDispose(() => { newest++ })

  async function run() {
    const own = ++newest
    const history = chat.value && chatStore.historyOf(chat.value)
    const results = history && search(history)
    hasFailed.value = false
    isSearching.value = !!results
    if (!results) found.value = undefined
    try {
      for await (const messages of results ?? []) {
        if (own !== newest) return
        found.value = messages
      }
    }
    catch (reason) {
      logFault(reason)
      if (own === newest) hasFailed.value = true
    }
    if (own === newest) isSearching.value = false
  }
  // When the app starts on this page, the chat is loaded a moment after the page.
  watch(() => !!chat.value, run, { immediate: true })

  const state = computed(() => ({ isEmpty: !found.value?.length, isSearching: isSearching.value, hasFailed: hasFailed.value, onRetry: run }))
  return { found, run, state }
}
