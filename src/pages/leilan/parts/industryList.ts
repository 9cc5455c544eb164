import { useList, type ListPage } from '@/composables/useList'
import { getRecord } from '@/platform/storage'

/** A paged list of the current industry. Without one, as after a link from outside, nothing is asked and the list is empty. */
export function useIndustryList<Row>(load: (query: { industryId: number, current: number }) => Promise<ListPage<Row>>) {
  return useList<Row>(async (current) => {
    const { id } = getRecord('current-industry-data')
    return id ? load({ industryId: id, current }) : {}
  })
}

/** For an answer without a total: the list goes on while its pages are full. */
export const toOpenEndedPage = <Row>(data: Row[] | null, pageSize: number): ListPage<Row> => ({ data, totalCount: data?.length === pageSize ? Infinity : 0 })
