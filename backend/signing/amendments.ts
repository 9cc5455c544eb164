import { parties } from '@/api/contractMember'
import { NoticeStatus } from '@/api/notice'
import { DAY } from '@/common/date'
import { agentsOf, getContract, spaceIdOf } from '../contracts/contracts.ts'
import type { Confirmation, Contract, Member } from '../contracts/records.ts'
import { tellChanged } from '../contracts/rooms.ts'
import { toModuleUser } from '../contracts/subject.ts'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { endMatter } from '../notices/notices.ts'
import { raiseTodo } from '../notices/todos.ts'
import { askAgents, entriesOf } from './confirmations.ts'

const AMENDMENT_LIFE = DAY

/** Asks to amend a signed contract. One person answers for each party, and whoever asks has agreed. */
export function askForAmendment(api: Api, contract: Contract, asker: Member): Confirmation {
  const { id: contractId, name } = contract
  if (!asker.isAgent) throw new Refusal('抱歉，只有参与各方签约代表才可以发起改约')
  if (contract.sts === 'REDIT_CONFIRMING') throw new Refusal('已有进行中的改约申请')
  if (contract.sts !== 'SIGNED_SUCCESS') throw new Refusal('合约签署完成后才可以发起改约')

  contract.sts = 'REDIT_CONFIRMING'
  const expires = Date.now() + AMENDMENT_LIFE
  const agents = parties.map(party => party === asker.party ? asker : agentsOf(api, contractId, party)[0]!)
  const confirmation = askAgents(api, { contractId, type: 'REDIT_CONFIRM', expires }, agents)
  entriesOf(api, confirmation, asker.party)[0]!.sts = 'APPROVED'
  api.deadlines.set('amendment', confirmation.id, expires)

  const { userId, party } = agents.find(agent => agent !== asker)!
  raiseTodo(api, {
    code: 'QYSHXG',
    userIds: [userId],
    spaceId: spaceIdOf(api, contract, party!),
    businessGroup: confirmation.id,
    title: '改约申请',
    content: `${toModuleUser(api, asker.userId).nickName}申请修改「${name}」，请在频道中答复`,
    contentData: { id: contractId },
    expTime: expires,
  })
  tellChanged(api, contractId)
  return confirmation
}

export function endAmendmentsInTime(api: Api): void {
  const confirmations = api.world.table('confirmations')
  api.deadlines.on('amendment', {
    describe: id => `改约申请：${getContract(api, confirmations.get(id)!.contractId).name}`,
    end(id) {
      const confirmation = confirmations.get(id)!
      confirmation.sts = 'TIMEOUT'
      confirmation.expires = Date.now()
      getContract(api, confirmation.contractId).sts = 'SIGNED_SUCCESS'
      endMatter(api, id, NoticeStatus.EXPIRED)
      tellChanged(api, confirmation.contractId)
    },
  })
}
