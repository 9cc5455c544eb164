import type { Api } from '../core/api.ts'

const tree = {
  设备采购: ['储能设备', '光伏组件', '充电设施', '自动化设备'],
  工程施工: ['电气安装', '土建施工', '产线改造'],
  技术服务: ['检测认证', '电站运维', '软件与数据', '精密加工'],
  投资合作: ['项目融资', '合资经营', '场地合作'],
  文旅与创意: ['文创设计', '演出活动', '民宿运营'],
} as const

export type CategoryName = typeof tree[keyof typeof tree][number]

/** Answers the ids of the second level by their titles. */
export function seedCategories({ world }: Api): Record<CategoryName, number> {
  const categories = world.table('categories')
  const entries = Object.entries(tree).flatMap(([parentTitle, titles]) => {
    const parentId = categories.add({ title: parentTitle }).id
    return titles.map(title => [title, categories.add({ title, parentId }).id])
  })
  return Object.fromEntries(entries)
}
