import { shallowReactive } from 'vue'

export const BadgedTab = { CHATS: 0, FRIENDS: 1 } as const

/** The count on each tab of the tab bar. A count of 0 is not shown. */
export const tabBadges = shallowReactive<Record<number, number>>({})
