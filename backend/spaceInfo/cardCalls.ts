import { accessRuleNames, governanceModelNames, SettingsChange, SpaceType } from '@/api/space'
import { DataShare, getScannedCard, getSpaceCard, type ProjectPost, type SpaceCard } from '@/api/spaceCard'
import { postsOf } from '../contracts/signedTerms.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import type { Node } from '../spaces/records.ts'
import { isGovernor, Spaces } from '../spaces/spaces.ts'
import { toTree } from '../spaces/treeCalls.ts'
import { pictureOf, signingName } from '../users/users.ts'
import { industriesOf } from './industries.ts'

/** A space's contracts are those in which it is a party. An organisation's lower ones have spaces and contracts of their own. */
function countContracts({ world }: Api, node: Node) {
  const isInSpace = (nodeId?: number) => world.table('nodes').get(nodeId)?.spaceId === node.spaceId
  const signed = world.table('contracts').filter(({ isSigned, partyaId, partybId }) => isSigned && (isInSpace(partyaId) || isInSpace(partybId)))
  return {
    contractCount: signed.length,
    lowerContractCount: signed.filter(({ type, partyaId }) => type === 'CONT_ORG' && partyaId === node.id).length,
  }
}

/** The public face of a space. */
export function cardCalls(api: Api): void {
  const spaces = new Spaces(api)
  const place = { spaceId: read.id, opeId: read.optional(read.id) }

  /** Anybody may read a card; the role in it is the reader's own. */
  function toCard(userId: number, { spaceId, opeId }: { spaceId: number, opeId?: number }): SpaceCard {
    const space = spaces.getSpace(spaceId)
    const mainNode = spaces.mainNodeOf(spaceId)
    const node = spaces.nodes.find(row => row.id === opeId && row.spaceId === spaceId) ?? mainNode
    const people = spaces.peopleOf(spaceId)
    const industryIdSet = industriesOf(api, space)
    const tree = toTree(api, userId, mainNode)
    return {
      id: space.id,
      opeId: node.id,
      spaceType: space.kind,
      spaceName: space.name,
      spaceImg: space.picture,
      did: space.did,
      roleKey: spaces.homeOf(userId, spaceId)?.role ?? '',
      spaceRegulation: space.regulation,
      governanceModelText: governanceModelNames[space.governanceModel],
      accessRuleText: accessRuleNames[space.accessRule],
      dataShare: space.isDataShared ? DataShare.SHARED : DataShare.PRIVATE,
      isModify: space.isModify ? SettingsChange.PENDING : SettingsChange.NONE,
      spaceState: space.state,
      opeName: node.name,
      spaceIntroduce: space.introduction,
      industryText: api.world.table('industries').get(space.industryId)?.name ?? '',
      industryIdSet,
      industryCount: industryIdSet.length,
      memberCount: people.length,
      managerCount: people.filter(isGovernor).length,
      entCount: spaces.enterprisesOf(spaceId).length,
      ...countContracts(api, node),
      ...space.kind === SpaceType.ORGANISATION ? { newOrgTreeResp: tree } : { newProTreeResp: tree },
    }
  }

  const toPosts = (spaceId: number): ProjectPost[] => postsOf(api, spaceId).map(({ id, contractId, name, userId }) => {
    const holder = spaces.users.get(userId)!
    const userInfoResp = { showContractName: signingName(holder), headImageUrl: pictureOf(holder), vitalityScore: holder.vitalityScore }
    return { id, contractId, postName: name, userId, userDid: holder.did, userInfoResp }
  })

  api.answer(getScannedCard, place, (user, asked) => toCard(user.id, asked))
  api.answer(getSpaceCard, place, (user, asked) => {
    spaces.mustBeIn(user, asked.spaceId)
    return { ...toCard(user.id, asked), proPostList: toPosts(asked.spaceId) }
  })
}
