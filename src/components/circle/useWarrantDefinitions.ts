import { listWarrantDefinitions, type WarrantDefinition } from '@/api/warrant'
import { useList, type ListPage } from '@/composables/useList'
import { onShow } from '@/platform/navigation'
import { getCurrentSpace } from '@/store/currentSpace'

const pageSize = 10

/** The warrants that the current space's industry defines, read anew whenever the page is shown. */
export function useWarrantDefinitions() {
  const { industryId } = getCurrentSpace()

  /** The answer names no total, so the list goes on for as long as a page brings ten new warrants. */
  async function loadPage(current: number): Promise<ListPage<WarrantDefinition>> {
    const answer = industryId ? await listWarrantDefinitions({ industryId, current, pageSize }) ?? [] : []
    const data = current === 1 ? answer : answer.filter(({ id }) => !rows.value.some(row => row.id === id))
    return { data, totalCount: data.length < pageSize ? 0 : Infinity }
  }

  const { rows, refresh, list } = useList(loadPage)
  onShow(refresh)
  return { rows, list }
}
