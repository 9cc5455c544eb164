/** The three pages of this folder are placeholders with made-up content. No screen links to them, and they call no back end. */
import { ref, shallowRef } from 'vue'
import { Role } from '@/api/space'
import { useTimers } from '@/composables/useTimers'

export const samplePerson = {
  nickName: '示例成员',
  headImageUrl: '/static/tools/defaultHead.png',
  userDid: 'did:wy:user:00000000000000000000',
  roleKey: Role.MANAGER,
  roleText: '治理人',
  joinTime: '2025-01-01',
}
/** 144 of 360 degrees. */
export const SAMPLE_RING = 40

const SAMPLE_COUNT = 30
const DELAY = 1000

/** A list whose pages are made up on the phone after a second's wait. `makeRow` gets each row's place in the whole list. */
export function useSampleList<Row>(pageSize: number, makeRow: (index: number) => Row, firstRows: Row[] = []) {
  const { after } = useTimers()
  const rows = shallowRef(firstRows)
  const status = ref<'more' | 'loading' | 'noMore'>('more')
  const isRefreshing = ref(false)
  let page = 1
  let waiting = 0

  function generate(wanted: number) {
    const own = ++waiting
    after(DELAY, () => {
      if (own !== waiting) return
      const added = Array.from({ length: pageSize }, (_, i) => makeRow((wanted - 1) * pageSize + i))
      rows.value = wanted === 1 ? added : [...rows.value, ...added]
      page = wanted
      status.value = page * pageSize >= SAMPLE_COUNT ? 'noMore' : 'more'
      isRefreshing.value = false
    })
  }

  function refresh() {
    isRefreshing.value = true
    generate(1)
  }

  function loadMore() {
    if (status.value !== 'more' || isRefreshing.value) return
    status.value = 'loading'
    generate(page + 1)
  }

  return { rows, status, isRefreshing, refresh, loadMore }
}
