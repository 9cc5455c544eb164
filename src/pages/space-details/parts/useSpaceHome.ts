import { computed, shallowRef, watch } from 'vue'
import { getNewCredentials, type NewCredential } from '@/api/credential'
import { getSpaceContent, NO_LONGER_MEMBER, SettingsChange, type SpaceContent } from '@/api/space'
import type { SpaceTodos } from '@/api/todo'
import type { Envelope } from '@/common/answers'
import { useRecord } from '@/composables/useRecord'
import { goHome, usePage } from '@/platform/navigation'
import { renewCurrentSpace } from '@/store/currentSpace'
import { spaceStore } from '@/store/spaceStore'
import { getStanding, type Home, type HomeRules } from './home'

/** Loads what all space homes need, again for each opened record. The old data stays on screen until the answers arrive. */
export function useSpaceHome(rules: HomeRules, opened: () => SpaceContent, more: () => Partial<Home> = () => ({})) {
  const page = usePage()
  const { spaceType } = rules

  const { record: space, failed, reload: loadSpace } = useRecord(async () => {
    try {
      const content = await getSpaceContent({ spaceId: opened().id })
      if (!content) throw new Error('The space has no content.')
      return content
    }
    catch (reason) {
      if (page.isShown && (reason as Envelope).code === NO_LONGER_MEMBER) goHome()
      throw reason
    }
  })
  const { record: channel, reload: loadChannel } = useRecord(() => {
    const { opeId, id } = opened()
    return spaceStore.getManagersInfo(opeId, id, spaceType)
  })
  /** An empty answer means that all counts are 0. The category ids are kept. */
  const noTodos = (): SpaceTodos => ({ ...todos.value, ...Object.fromEntries(rules.todos.map(({ count }) => [count, 0])) })
  const { record: todos, reload: loadTodos } = useRecord<SpaceTodos>(async () => await spaceStore.getPendingMessage(opened().id) ?? noTodos())
  const newCredentials = shallowRef<NewCredential[]>([])

  async function load() {
    void loadChannel()
    void loadTodos()
    const content = await loadSpace()
    if (!content) return
    spaceStore.setSpaceSetStatus(content.isModify ?? SettingsChange.NONE)
    renewCurrentSpace(content)
    // The back end tells a new credential only once, so it is asked for only while the page is shown.
    if (!page.isShown) return
    const news = await getNewCredentials({ spaceId: content.id }).catch(() => null)
    if (news?.length) newCredentials.value = news
  }
  watch(opened, load, { immediate: true })

  const home = computed<Home | undefined>(() => space.value && {
    space: space.value,
    ...getStanding(spaceType, space.value),
    channel: channel.value,
    todos: todos.value,
    ...more(),
  })
  /** The props for `<space-home>`. */
  const frame = computed(() => ({ rules, opened: opened(), home: home.value, failed: failed.value, newCredentials: newCredentials.value, onReload: load }))

  return { home, frame }
}
