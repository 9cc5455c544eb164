import { computed, defineComponent, Fragment, h, type PropType, type Slot, type VNode } from 'vue'

/** Each row is a component of its own, so that adding rows doesn't re-render the existing ones. */
const ListRow = ({ row }: { row: VNode }) => row

/** Renders a list's slot, but only the first `limit` rows of a long `v-for`, so that thousands of rows open as fast as ten. */
export default defineComponent({
  props: {
    draw: { type: Function as PropType<Slot> },
    limit: { type: Number, required: true },
  },
  setup(props, { expose }) {
    const entries = computed(() => props.draw?.() ?? [])
    const rowsOf = (entry: VNode) => entry.type === Fragment && Array.isArray(entry.children) ? entry.children as VNode[] : undefined
    /** The length of the longest `v-for`. */
    const rowCount = computed(() => Math.max(0, ...entries.value.map(entry => rowsOf(entry)?.length ?? 0)))
    expose({ rowCount })

    return () => entries.value.map((entry) => {
      const rows = rowsOf(entry)?.slice(0, props.limit)
      return rows ? h(Fragment, { key: entry.key ?? undefined }, rows.map((row, i) => h(ListRow, { key: row.key ?? i, row }))) : entry
    })
  },
})
