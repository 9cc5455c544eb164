/*
 * Registers two calls about the contract between a node and the one above it: one tells whether it
 * exists, the other creates it. Creation checks the node, the user's right and the absence of such
 * a contract before addContract writes anything.
 */
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { Node } from '../spaces/records.ts'
import { Spaces } from '../spaces/spaces.ts'
import type { User } from '../users/records.ts'
import { addContract, findContractMember } from './contractCalls.ts'

export function initiateCalls(api: Api): void {
  const { world } = api
  const spaces = new Spaces(api)
  const contracts = world.table('contracts')

  const isUnsigned = ({ isSigned, spaceId }: Node) => !isSigned && spaces.getSpace(spaceId).kind === 0
  const findContract = (partyaId: unknown, partybId: unknown) =>
    contracts.find(row => row.partyaId === Number(partyaId) && row.partybId === Number(partybId))

  /** The people above it decide about it. */
  function getUnsigned(user: User, opeId: unknown): Node {
    // The right is tested on the parent, so governing the node itself isn't enough.
    const node = spaces.getNode(opeId)
    if (!isUnsigned(node)) throw new Refusal('该组织已完成签约')
    spaces.mustGovern(user, node.parentId)
    return node
  }

  api.get('/zanth-contract/app/contract/baseInfo', ({ user, query }) => {
    const contract = findContract(query.partyaId, query.partybId)
    // Without a contract the id is undefined, which matches no member row, so the flag becomes
    // 'N'.
    const isMember = findContractMember(api, contract?.id, user.id)
    return { id: contract?.id, isContractExists: contract ? 'Y' : 'N', isUserInContract: isMember ? 'Y' : 'N' }
  })

  /** The governors of both sides meet in its channel. */
  api.post('/zanth-contract/app/contract/org/initiate', ({ user, body }) => {
    const { id, parentId, rootId, name } = getUnsigned(user, body.partybId)
    if (findContract(parentId, id)) throw new Refusal('该组织合约已创建')
    // Someone who governs both sides stands for party A alone.
    const others = spaces.governorsOf(id).filter(userId => userId !== user.id)
    // The first remaining governor represents party B: if user 7 initiates and the governors are
    // 7, 9 and 12, that is 9.
    return addContract(api, {
      type: 'CONT_ORG',
      name: String(body.contName || name),
      sourceId: rootId,
      partyaId: parentId,
      partybId: id,
      sts: 'EDITING',
      isSigned: false,
      isDone: false,
      due: 0,
    }, [
      { userId: user.id, party: 'PARTY_A', isAgent: true, isInitiator: true },
      ...others.map((userId, i) => ({ userId, party: 'PARTY_B' as const, isAgent: i === 0 })),
    ])
  })
}
