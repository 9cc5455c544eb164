import { computed, defineComponent, Fragment, h, type PropType, type Slot, type VNode } from 'vue'

/** A component for each row, so that those which stand aren't drawn again when others join them. */
const ListRow = ({ row }: { row: VNode }) => row

/** What a page puts into its list. Of a long `v-for` only the first `limit` rows are made, so that thousands open as fast as ten. */
export default defineComponent({
  props: {
    draw: { type: Function as PropType<Slot> },
    limit: { type: Number, required: true },
  },
  setup(props, { expose }) {
    const entries = computed(() => props.draw?.() ?? [])
    const rowsOf = (entry: VNode) => entry.type === Fragment && Array.isArray(entry.children) ? entry.children as VNode[] : undefined
    expose({ isCut: () => entries.value.some(entry => (rowsOf(entry)?.length ?? 0) > props.limit) })

    return () => entries.value.map((entry) => {
      const rows = rowsOf(entry)?.slice(0, props.limit)
      return rows ? h(Fragment, { key: entry.key ?? undefined }, rows.map((row, i) => h(ListRow, { key: row.key ?? i, row }))) : entry
    })
  },
})
