import { computed, ref, watch } from 'vue'
import { getRuleBase, PositionType, positionTypeNames } from '@/api/postRule'
import type { Id } from '@/common/call'
import { useRecord } from '@/composables/useRecord'
import { onShow } from '@/platform/navigation'

/** The rules that an organisation has adopted, with a tab for each type of post. Without an organisation there are none. */
export function useRuleBase(orgId: Id | undefined) {
  const tab = ref<PositionType>(PositionType.EVERYONE)
  const { record, failed, reload } = useRecord(async () => {
    const postType = tab.value
    return { postType, base: orgId ? await getRuleBase({ orgId, postType }) : null }
  })

  const tabs = computed(() => [
    { key: PositionType.EVERYONE, name: positionTypeNames[PositionType.EVERYONE], value: record.value?.base?.everyNum ?? 0 },
    { key: PositionType.ORGANISATION, name: positionTypeNames[PositionType.ORGANISATION], value: record.value?.base?.orgNum ?? 0 },
  ])
  /** Undefined until the chosen tab's own rules have arrived. */
  const rules = computed(() => record.value?.postType === tab.value ? record.value.base?.postRuleBaseData ?? [] : undefined)

  onShow(reload)
  watch(tab, reload)
  return { tab, tabs, rules, failed, reload }
}
