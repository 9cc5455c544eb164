/** PUBLISH never becomes active: it opens the form. */
export const AreaTab = { FEED: 1, CIRCLES: 2, PUBLISH: 3, MESSAGES: 4, MINE: 5 } as const
/**
 * Shares its name with the constant, so one import gives both the values and the union of their
 * numbers.
 */
export type AreaTab = typeof AreaTab[keyof typeof AreaTab]

/**
 * The PUBLISH entry has no icons, so whoever draws the tabs must cope with their absence.
 */
export const areaTabs = [
  { id: AreaTab.FEED, name: '推荐', icon: 'ph-compass', activeIcon: 'ph-compass-fill' },
  { id: AreaTab.CIRCLES, name: '圈子', icon: 'ph-circles-three', activeIcon: 'ph-circles-three-fill' },
  { id: AreaTab.PUBLISH, name: '发布项目' },
  { id: AreaTab.MESSAGES, name: '消息', icon: 'ph-chat-circle-dots', activeIcon: 'ph-chat-circle-dots-fill' },
  { id: AreaTab.MINE, name: '我的', icon: 'ph-user', activeIcon: 'ph-user-fill' },
]
