/** A picker's title and tip, and what its button does. */
import { SpaceType, SpaceTypeText } from '@/api/space'
import { ListType } from '@/utils/inviteOpeners'
import { InviteSource } from '@/utils/inviteSource'
import type { Picking } from './pickerRows'

const kindWords: Partial<Record<ListType, string>> = {
  [ListType.OWN_NODE]: '企业',
  [ListType.OWN_ENTERPRISE]: '企业',
  [ListType.ORGANISATION]: '组织',
  [ListType.PROJECT]: '项目',
}

export function getTitle({ popupTile, type, partyType, userTag, isPostContract }: Picking, counts: { chosen: number, listed: number, limit: number }): string {
  if (popupTile) return popupTile
  const count = ` (${counts.chosen}/${counts.listed})`
  if (type === ListType.FRIENDS && partyType === 'PARTY_S') return `向好友发送邀请二维码${count}`
  const positionWord = partyType === 'PARTY_A' ? '组织' : '企业'
  const kind = isPostContract ? positionWord : kindWords[type] ?? ''
  const whom = type === ListType.FRIENDS ? '好友' : `${kind}${userTag === 'USER' ? '成员' : '代表'}`
  return `请选择想要邀请的${whom}${counts.limit === 1 ? '' : count}`
}

export function getTip({ contractOrSpace, variant, isChangeAgent, userTag, spaceType, isPostContract }: Picking, limit: number): string | undefined {
  if (contractOrSpace === 'space') return
  if (isChangeAgent) return `新的签约代表仅能从您所在的${variant === SpaceType.ENTERPRISE ? '企业' : '组织'}成员中邀请`
  if (userTag !== 'USER') return
  const contractWords = {
    [SpaceType.ENTERPRISE]: spaceType === SpaceTypeText.ORGANISATION && isPostContract ? '组织岗位合约' : '企业合约',
    [SpaceType.PROJECT]: '项目合同',
    [SpaceType.ORGANISATION]: isPostContract ? '组织岗位合约' : '组织合约',
  }
  return `最多可邀请${limit}人参与${contractWords[variant]}签署`
}

/** 'handOver' gives the people to the page, which sends the invitation. 'warn' does so after the warning about outsiders. */
export type Decision = 'send' | 'chooseType' | 'askMembers' | 'askSuccessor' | 'warn' | 'handOver'

export function getDecision({ source, spaceType, type }: Picking): Decision {
  switch (source) {
    case InviteSource.COM_SPACE_MEMBER: return 'send'
    case InviteSource.COM_TOOL_SPACE_MEMBER: return 'chooseType'
    // A project has no position contracts to choose.
    case InviteSource.ORG_OR_PRO_MEMBER: return spaceType === SpaceTypeText.PROJECT ? 'send' : 'chooseType'
    // The only direct invitation of a project is that of a new representative.
    case InviteSource.GENERAL: return spaceType === SpaceTypeText.PROJECT ? 'askSuccessor' : 'askMembers'
    case InviteSource.COM_POST_SIGN_B: return type === ListType.FRIENDS ? 'warn' : 'handOver'
    default: return 'handOver'
  }
}
