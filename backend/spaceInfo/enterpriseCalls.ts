import { SpaceType } from '@/api/space'
import * as calls from '@/api/spaceMember'
import type { IndustryMember, JoinedIndustry } from '@/api/spaceMember'
import type { Industry } from '@/api/system'
import { findContractMember } from '../contracts/contracts.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { toMember } from '../members/toMember.ts'
import type { Space } from '../spaces/records.ts'
import { Spaces } from '../spaces/spaces.ts'
import { contractsOfEnterprise, industriesOf } from './industries.ts'

/** The enterprises that work in a space, and where in an industry the people of an enterprise work. */
export function enterpriseCalls(api: Api): void {
  const spaces = new Spaces(api)
  const industries = api.world.table('industries')

  api.answer(calls.getSettledEnterprises, { spaceId: read.id }, (user, { spaceId }) => {
    spaces.mustBeFormal(user, spaceId)
    return spaces.enterprisesOf(spaceId).map(({ enterprise, people }) => ({
      id: enterprise.id,
      spaceImg: enterprise.picture,
      spaceName: enterprise.name,
      memberCount: spaces.peopleOf(enterprise.id).length,
      did: enterprise.did,
      contractRespList: contractsOfEnterprise(api, enterprise)
        .filter(({ sourceId }) => spaces.nodes.get(sourceId)?.spaceId === spaceId)
        .map(({ id, name, sts }) => ({ id, contName: name, sts })),
      spaceMemberList: people.map(member => toMember(api, member)),
    }))
  })

  /** The organisations and projects of an industry in which an enterprise's employees work, with those people. */
  function workplacesOf(enterpriseId: number, industryId: number) {
    const { id: entId } = spaces.mainNodeOf(enterpriseId)
    return spaces.spaces.filter(space => space.industryId === industryId && space.kind !== SpaceType.ENTERPRISE)
      .map(space => ({ space, people: spaces.peopleOf(space.id).filter(member => member.entId === entId) }))
      .filter(({ people }) => people.length)
  }

  function toJoinedIndustry(userId: number, space: Space, industry: Industry): JoinedIndustry {
    const countPeople = (members: { userId: number }[]) => new Set(members.map(member => member.userId)).size
    const operating = contractsOfEnterprise(api, space).filter(({ type, industryId }) => type === 'CONT_INDUSTRY' && industryId === industry.id)
    return {
      id: industry.id,
      name: industry.name,
      logoImg: industry.cardImg,
      entDid: space.did,
      spaceNumber: countPeople(spaces.memberships.filter(({ spaceId }) => spaces.getSpace(spaceId).industryId === industry.id)),
      industryNumber: countPeople(workplacesOf(space.id, industry.id).flatMap(({ people }) => people)),
      contracts: operating.map(({ id, name, sts }) =>
        ({ contractId: id, contName: name, signStatus: sts, hasJoined: findContractMember(api, id, userId) ? 'Y' : 'N' })),
      spaceId: space.id,
      opeId: spaces.mainNodeOf(space.id).id,
      spaceType: space.kind,
    }
  }

  api.answer(calls.getJoinedIndustries, { spaceId: read.id, ids: read.optional(read.list(read.id), []) }, (user, { spaceId, ids }) => {
    spaces.mustBeIn(user, spaceId)
    const space = spaces.getSpace(spaceId)
    return industriesOf(api, space).filter(id => !ids.length || ids.includes(id))
      .map(id => toJoinedIndustry(user.id, space, industries.get(id)!))
  })

  const inIndustry = { spaceId: read.id, industryId: read.id }

  api.answer(calls.getIndustrySpaces, inIndustry, (user, { spaceId, industryId }) => {
    spaces.mustBeFormal(user, spaceId)
    return workplacesOf(spaceId, industryId).map(({ space, people }) => ({
      spaceId: space.id,
      spaceName: space.name,
      spaceImg: space.picture,
      memberCount: spaces.peopleOf(space.id).length,
      spaceMemberList: people.map(member => toMember(api, member)),
    }))
  })

  api.answer(calls.getIndustryMembers, inIndustry, (user, { spaceId, industryId }) => {
    spaces.mustBeFormal(user, spaceId)
    const people = new Map<number, IndustryMember>()
    for (const { space, people: members } of workplacesOf(spaceId, industryId)) {
      for (const membership of members) {
        const { userId, nickName, headImageUrl, userDid, vitalityValue, joinTime, contractRespList } = toMember(api, membership)
        const workplace = { spaceName: space.name, spaceImg: space.picture, joinTime, contractRespList }
        const digitalSpaceList = [...people.get(userId)?.digitalSpaceList ?? [], workplace]
        people.set(userId, { nickName, headImageUrl, userDid, vitalityValue, digitalSpaceList })
      }
    }
    return [...people.values()]
  })
}
