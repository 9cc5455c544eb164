import { computed, ref, watch } from 'vue'
import { getRuleBase, PostType, postTypeNames } from '@/api/postRule'
import type { Id } from '@/common/call'
import { useRecord } from '@/composables/useRecord'
import { onShow } from '@/platform/navigation'

/** The rules that an organisation has adopted, with a tab for each type of post. Without an organisation there are none. */
export function useRuleBase(orgId: Id | undefined) {
  const tab = ref<PostType>(PostType.EVERYONE)
  const { record, failed, reload } = useRecord(async () => {
    const postType = tab.value
    return { postType, base: orgId ? await getRuleBase({ orgId, postType }) : null }
  })

  const tabs = computed(() => [
    { key: PostType.EVERYONE, name: postTypeNames[PostType.EVERYONE], value: record.value?.base?.everyNum ?? 0 },
    { key: PostType.ORGANISATION, name: postTypeNames[PostType.ORGANISATION], value: record.value?.base?.orgNum ?? 0 },
  ])
  /** Undefined until the chosen tab's own rules have arrived. */
  const rules = computed(() => record.value?.postType === tab.value ? record.value.base?.postRuleBaseData ?? [] : undefined)

  onShow(reload)
  watch(tab, reload)
  return { tab, tabs, rules, failed, reload }
}
