import { shallowReactive } from 'vue'

/** The count on each tab of the tab bar, by tab index. A count of 0 is not shown. */
export const tabBadges = shallowReactive<Record<number, number>>({})
