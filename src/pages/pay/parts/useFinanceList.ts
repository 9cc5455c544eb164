import type { FinancePage, FinanceQuery } from '@/api/payOrder'
import { useList } from '@/composables/useList'
import { showToast } from '@/platform/feedback'
import { getCurrentSpace } from '@/store/currentSpace'

type Place = Omit<FinanceQuery<number>, 'queryType' | 'search'>

/** A finance list of the enterprise that is the current space when the page opens. Without one the list is empty. */
export function useFinanceList<Row>(find: (place: Place) => Promise<FinancePage<Row>>, { pageSize = 10, failedText = '' } = {}) {
  const { id, opeId } = getCurrentSpace()

  return useList<Row>(async (current) => {
    if (!id || !opeId) return {}
    try {
      const { data, totalCount, total } = await find({ current, pageSize, entId: Number(opeId), spaceId: Number(id) })
      return { data, totalCount: totalCount || total || 0 }
    }
    catch (reason) {
      // Any other failure has a text of its own, which the list tells.
      if (failedText && reason instanceof Error) showToast(failedText)
      throw reason
    }
  })
}
