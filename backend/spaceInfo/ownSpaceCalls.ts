import { getManagerChannel, PersonBadge } from '@/api/channel'
import * as calls from '@/api/space'
import { NO_LONGER_MEMBER, SpaceType, type SpaceListItem } from '@/api/space'
import { formatTime, pageOf, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { governorsChannelOf } from '../spaces/channels.ts'
import type { Membership } from '../spaces/records.ts'
import { isAuthenticated, isGovernor, Spaces } from '../spaces/spaces.ts'
import { toContent } from './toContent.ts'

/** The user's own spaces: their list, and the record of each. */
export function ownSpaceCalls(api: Api): void {
  const spaces = new Spaces(api)
  const industries = api.world.table('industries')

  function toListItem({ spaceId, nodeId, enterTime }: Membership): SpaceListItem {
    const space = spaces.getSpace(spaceId)
    return {
      id: space.id,
      opeId: nodeId,
      spaceName: space.name,
      spaceType: space.kind,
      spaceState: space.state,
      numbers: spaces.peopleOf(space.id).length,
      industryLogo: space.kind === SpaceType.ORGANISATION ? industries.get(space.industryId)?.cardImg ?? '' : '',
      opeName: isAuthenticated(space) ? spaces.getNode(nodeId).name : '',
      enterTime: enterTime ? formatTime(enterTime) : null,
    }
  }

  api.answer(calls.hasSpace, {}, user => !!spaces.memberships.find(({ userId }) => userId === user.id))

  api.answer(calls.findSpaces, { spaceType: read.oneOf(SpaceType), ...read.paging }, (user, { spaceType, ...paging }) => {
    const lastSeen = ({ enterTime, joinTime }: Membership) => enterTime ?? joinTime
    const homes = spaces.memberships
      .filter(row => row.userId === user.id && !row.isHidden && spaces.getSpace(row.spaceId).kind === spaceType)
      .filter(row => row === spaces.homeOf(user.id, row.spaceId))
      .sort((a, b) => lastSeen(b) - lastSeen(a))
    return pageOf(homes.map(toListItem), paging)
  })

  api.answer(calls.hideSpace, { id: read.id }, (user, { id }) => {
    spaces.mustBeIn(user, id)
    spaces.homeOf(user.id, id)!.isHidden = true
  })

  api.answer(calls.getSpaceContent, { spaceId: read.id }, (user, { spaceId }) => {
    const home = spaces.homeOf(user.id, spaceId)
    if (!home) throw new Refusal('您已不在该数字空间内', NO_LONGER_MEMBER)
    home.enterTime = Date.now()
    return toContent(api, home)
  })

  // A project has one governors' channel on its home, that of its root.
  api.answer(getManagerChannel, { opeId: read.id }, (user, { opeId }) => {
    const { spaceId } = spaces.getNode(opeId)
    spaces.mustBeIn(user, spaceId)
    const { id, nodeId, groupId, name, type, subType } = governorsChannelOf(api, spaces.mainNodeOf(spaceId).id)
    const memberList = spaces.membersOf(nodeId).filter(isGovernor).map(({ userId }) => {
      const { nickName, headImageUrl } = spaces.personIn(spaceId, userId)
      return { userId, headImage: headImageUrl, showNickName: nickName, role: PersonBadge.MANAGER }
    })
    return { id, groupId, channelName: name, type, subType, memberList }
  })
}
