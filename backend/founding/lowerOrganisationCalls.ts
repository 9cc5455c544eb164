import { deleteUnsignedOrganisation, getUnsignedOrganisations, renameUnsignedOrganisation } from '@/api/lowerOrganisation'
import { SpaceType } from '@/api/space'
import { ToolCode } from '@/api/tool'
import { formatTime, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import type { Node } from '../spaces/records.ts'
import { Spaces } from '../spaces/spaces.ts'
import { checkSpaceName, removeNode, renameNode } from '../spaces/structure.ts'
import { holds } from '../tools/holdings.ts'
import type { User } from '../users/records.ts'

/** Organisations that are created, but haven't signed with the one above them. */
export function lowerOrganisationCalls(api: Api): void {
  const spaces = new Spaces(api)

  const isUnsigned = ({ isSigned, spaceId }: Node) => !isSigned && spaces.getSpace(spaceId).kind === SpaceType.ORGANISATION

  /** Until it has signed, the organisation above decides about it. */
  function getUnsigned(user: User, opeId: number): Node {
    const node = spaces.getNode(opeId)
    if (!isUnsigned(node)) throw new Refusal('该组织已完成签约')
    if (!holds(api, user.id, node.parentId, ToolCode.ORG_CREATE_SUB)) spaces.mustGovern(user, node.parentId)
    return node
  }

  api.answer(getUnsignedOrganisations, { opeId: read.id }, (user, { opeId }) => {
    const parent = spaces.getNode(opeId)
    spaces.mustBeIn(user, parent.spaceId)
    return spaces.childrenOf(parent).filter(isUnsigned).map(({ id, spaceId, name, rootId, createTime }) =>
      ({ opeId: id, spaceId, spaceName: name, entId: null, rootOrgId: rootId, createTime: formatTime(createTime) }))
  })

  api.answer(renameUnsignedOrganisation, { opeId: read.id, spaceName: read.words(50) }, (user, { opeId, spaceName }) => {
    const node = getUnsigned(user, opeId)
    checkSpaceName(SpaceType.ORGANISATION, spaceName)
    renameNode(api, node, spaceName)
    spaces.getSpace(node.spaceId).name = spaceName
  })

  api.answer(deleteUnsignedOrganisation, { opeId: read.id }, (user, { opeId }) => {
    const node = getUnsigned(user, opeId)
    const contract = api.world.table('contracts').find(({ partyaId, partybId }) => [partyaId, partybId].includes(node.id))
    if (contract) throw new Refusal('该组织合约正在签约中，不可删除')
    if (spaces.childrenOf(node).length) throw new Refusal('该组织还有下级组织，不可删除')
    removeNode(api, node, user.id)
  })
}
