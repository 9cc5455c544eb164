/*
 * Turns the counts on a space's card into labelled figures, with the members first and the rest
 * chosen by the kind of space.
 */
import { SpaceType } from '@/api/space'
import type { SpaceCard } from '@/api/spaceCard'

export interface Figure { label: string, count?: number, note?: string }

/** The counts of a space under "空间数据". An unknown kind is read as an organisation. */
export function getFigures(spaceType: SpaceType | undefined, card: SpaceCard): Figure[] {
  // A missing governor count reads as 0 in the note, while a missing `memberCount` stays
  // undefined.
  const members = { label: '成员人数', count: card.memberCount, note: `治理人：${card.managerCount ?? 0}` }
  if (spaceType === SpaceType.ENTERPRISE) return [members, { label: '关联产业', count: card.industryCount }]
  if (spaceType === SpaceType.PROJECT) return [members, { label: '关联企业', count: card.entCount }, { label: '合同签约', count: card.contractCount }]
  // Only a known organisation gets this note. An unknown kind falls through to the same figures
  // without it.
  const lowerContracts = spaceType === SpaceType.ORGANISATION ? `下级组织合约：${card.lowerContractCount ?? 0}` : undefined
  return [members, { label: '企业数量', count: card.entCount }, { label: '组织合约', count: card.contractCount, note: lowerContracts }]
}
