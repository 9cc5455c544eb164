import type { Api } from '../core/api.ts'
import { addEquityItem } from '../equity/equity.ts'
import type { Demo } from './index.ts'

/** The contracts, which are seeded later, give a share of `income`. */
export function seedEquity(api: Api, { spaces }: Demo) {
  const add = (title: string, content?: string) => addEquityItem(api, { spaceId: spaces.storage.space.id, title, content })
  return {
    income: add('电站运营收益', '电站投运后，峰谷价差与调频服务的收入扣除运维成本，按年度结算分配。'),
    carbon: add('碳减排收益', '项目核证的碳减排量及其交易所得。'),
    naming: add('冠名权'),
  }
}
