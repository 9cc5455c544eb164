import { useList, type ListPage } from '@/composables/useList'
import { getCurrentIndustry } from '@/store/currentIndustry'

/** A paged list of the current industry. Without one, as after a link from outside, nothing is asked and the list is empty. */
export function useIndustryList<Row>(load: (query: { industryId: number, current: number }) => Promise<ListPage<Row>>) {
  return useList<Row>(async (current) => {
    const { id } = getCurrentIndustry()
    return id ? load({ industryId: id, current }) : {}
  })
}

/** For an answer without a total: the list goes on while its pages are full. */
export const toOpenEndedPage = <Row>(data: Row[] | null, pageSize: number): ListPage<Row> => ({ data, totalCount: data?.length === pageSize ? Infinity : 0 })
