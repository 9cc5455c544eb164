import { shallowReactive } from 'vue'

/** What the tab bar shows beside its tabs, by their index. Nothing at 0. */
export const tabBadges = shallowReactive<Record<number, number>>({})
