import { createEquityItem, deleteEquityItem, EQUITY_TITLE, getEquityAllocations, getEquityItems, type SpaceEquity } from '@/api/equity'
import { SpaceType } from '@/api/space'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { Spaces } from '../spaces/spaces.ts'
import { addEquityItem, allocationsOf, equityItemsOf, removeEquityItem } from './equity.ts'

export function equityCalls(api: Api): void {
  const spaces = new Spaces(api)

  function getItem(id: number): SpaceEquity {
    const item = api.world.table('equityItems').get(id)
    if (!item) throw new Refusal('权益项不存在')
    return item
  }

  api.answer(getEquityItems, { spaceId: read.id }, (user, { spaceId }) => {
    spaces.mustBeIn(user, spaceId)
    return equityItemsOf(api, spaceId)
  })

  api.answer(getEquityAllocations, { equityId: read.id }, (user, { equityId }) => {
    spaces.mustBeIn(user, getItem(equityId).spaceId)
    return allocationsOf(api, equityId)
  })

  api.answer(createEquityItem, { spaceId: read.id, title: read.words(8).regex(EQUITY_TITLE), content: read.optional(read.text(200)) }, (user, item) => {
    if (spaces.getSpace(item.spaceId).kind !== SpaceType.PROJECT) throw new Refusal('只有项目空间可以设置权益')
    spaces.mustGovern(user, spaces.mainNodeOf(item.spaceId).id)
    addEquityItem(api, item)
  })

  api.answer(deleteEquityItem, { id: read.id }, (user, { id }) => {
    spaces.mustGovern(user, spaces.mainNodeOf(getItem(id).spaceId).id)
    removeEquityItem(api, id)
  })
}
