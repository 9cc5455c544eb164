import { findModule } from '@/api/contractModule'
import { MAX_EQUITY_ITEMS, type EquityAllocation, type SpaceEquity } from '@/api/equity'
import { enterpriseOf, lastVersion } from '../contracts/contracts.ts'
import { formatDay, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { Spaces } from '../spaces/spaces.ts'

export const equityItemsOf = ({ world }: Api, spaceId: number): SpaceEquity[] => world.table('equityItems').filter(item => item.spaceId === spaceId)

export function addEquityItem(api: Api, item: Omit<SpaceEquity, 'id'>): SpaceEquity {
  if (equityItemsOf(api, item.spaceId).length >= MAX_EQUITY_ITEMS) throw new Refusal('无法添加：最多可添加20个权益')
  return api.world.table('equityItems').add(item)
}

/** The shares that the last signed version of each contract gives to its party B. */
export function allocationsOf(api: Api, equityId: number): EquityAllocation[] {
  const spaces = new Spaces(api)
  return api.world.table('contracts').filter(({ isSigned }) => isSigned).flatMap((contract) => {
    const { terms, signTime, shown } = lastVersion(api, contract)!
    const enterprise = spaces.nodes.get(enterpriseOf(contract, 'PARTY_B'))
    const agent = findModule(shown, 'SUBJECT')?.moduleCommonResp?.partybMemberList.find(({ memberTagList }) => memberTagList.includes('AGENT'))
    return terms.equityShares.filter(share => share.equityId === equityId).map(({ proportion, obligationList }) => ({
      contractName: shown.contName,
      proportion,
      userName: agent?.userNickName,
      userImage: agent?.headImage,
      entName: enterprise?.name ?? '',
      entImage: enterprise && spaces.getSpace(enterprise.spaceId).picture,
      equityTime: formatDay(signTime),
      obligationNums: obligationList.length || undefined,
      obligationList,
    }))
  })
}

/** An item that a contract under way names must stay too, or its signing would give shares of nothing. */
export function removeEquityItem(api: Api, id: number): void {
  const draft = api.world.table('contracts').find(({ terms }) => terms.equityShares.some(({ equityId }) => equityId === id))
  if (draft || allocationsOf(api, id).length) throw new Refusal('无法删除：已添加权益方')
  api.world.table('equityItems').remove(id)
}
