import type { Contract } from '../contracts/records.ts'
import type { Api } from '../core/api.ts'
import type { StandInItem } from '../core/standIns.ts'
import { editing } from './buttons.ts'
import { attachmentButton, industryStart } from './industryContract.ts'
import { projectButtons } from './projectContract.ts'

export function consoleStandIn(api: Api): void {
  function toItem(contract: Contract): StandInItem {
    const makers = contract.type === 'CONT_PRO' ? projectButtons : [attachmentButton]
    return { id: contract.id, title: contract.name, lines: [contract.contNo], buttons: makers.map(make => editing(api, contract, make(api, contract))) }
  }
  const isWrittenHere = ({ sts, type }: Contract) => sts === 'EDITING' && (type === 'CONT_PRO' || type === 'CONT_INDUSTRY')
  api.standIns.add('网页端合约编辑', () => [...api.world.table('contracts').filter(isWrittenHere).reverse().map(toItem), industryStart(api)])
}
