/*
 * Answers the calls about a user's own spaces: listing, hiding and entering them, showing the
 * governors' channel, and founding a new one. The list, hiding and entering all work on the
 * membership that `homeOf` picks, which also carries `enterTime` and `isHidden`. Founding goes
 * from the name check through the rules for the kind to `foundSpace`, and like entering it returns
 * the result of `toContent`.
 */
import { getManagerChannel, PersonBadge } from '@/api/channel'
import * as calls from '@/api/space'
import { Capacity, NO_LONGER_MEMBER, Role, SpaceState, SpaceType, type SpaceListItem } from '@/api/space'
import { ToolCode } from '@/api/tool'
import { formatTime, pageOf, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { mustHold } from '../tools/holdings.ts'
import type { User } from '../users/records.ts'
import { governorsChannelOf } from './channels.ts'
import { checkIdentity, identityReaders } from './identities.ts'
import type { Identity, Membership } from './records.ts'
import { isAuthenticated, isGovernor, Spaces } from './spaces.ts'
import { checkSpaceName, foundSpace, type Founding } from './structure.ts'
import { toContent } from './toContent.ts'

/** The user's own spaces: their list, the record of each, and founding a new one. */
export function spaceCalls(api: Api): void {
  const spaces = new Spaces(api)
  const industries = api.world.table('industries')

  // `numbers` leaves out temporary members, since `peopleOf` does. The node's name is filled in
  // only for an authenticated enterprise, and the logo only for an organisation.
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

  // Any membership counts, even a hidden or a temporary one.
  api.answer(calls.hasSpace, {}, user => !!spaces.memberships.find(({ userId }) => userId === user.id))

  api.answer(calls.findSpaces, { spaceType: read.oneOf(SpaceType), ...read.paging }, (user, { spaceType, ...paging }) => {
    // A space never entered is ranked by when the user joined it.
    const lastSeen = ({ enterTime, joinTime }: Membership) => enterTime ?? joinTime
    // Keeps one row for each space: someone at a project's root and in two work units has three
    // memberships, but only the home is listed.
    const homes = spaces.memberships
      .filter(row => row.userId === user.id && !row.isHidden && spaces.getSpace(row.spaceId).kind === spaceType)
      .filter(row => row === spaces.homeOf(user.id, row.spaceId))
      .sort((a, b) => lastSeen(b) - lastSeen(a))
    return pageOf(homes.map(toListItem), paging)
  })

  api.answer(calls.hideSpace, { id: read.id }, (user, { id }) => {
    spaces.mustBeIn(user, id)
    // `findSpaces` lists the home only, so marking that row is enough. `mustBeIn` has already
    // refused anyone without one.
    spaces.homeOf(user.id, id)!.isHidden = true
  })

  api.answer(calls.getSpaceContent, { spaceId: read.id }, (user, { spaceId }) => {
    const home = spaces.homeOf(user.id, spaceId)
    if (!home) throw new Refusal('您已不在该数字空间内', NO_LONGER_MEMBER)
    // Moves the space up the list, which is sorted by this time.
    home.enterTime = Date.now()
    return toContent(api, home)
  })

  // A project has one governors' channel on its home, that of its root.
  api.answer(getManagerChannel, { opeId: read.id }, (user, { opeId }) => {
    const { spaceId } = spaces.getNode(opeId)
    spaces.mustBeIn(user, spaceId)
    const { id, nodeId, groupId, name, type, subType } = governorsChannelOf(api, spaces.mainNodeOf(spaceId).id)
    // Someone who governs only a work unit doesn't appear, as the roles are read at the channel's
    // node.
    const memberList = spaces.membersOf(nodeId).filter(isGovernor).map(({ userId }) => {
      const { nickName, headImageUrl } = spaces.personIn(spaceId, userId)
      return { userId, headImage: headImageUrl, showNickName: nickName, role: PersonBadge.MANAGER }
    })
    return { id, groupId, channelName: name, type, subType, memberList }
  })

  /* Founding */

  interface Wish extends Partial<Identity> { spaceId?: number, industryId?: number }

  /** What each kind of space needs beside its name. Each refuses a wish that doesn't fit. */
  const foundings: Record<SpaceType, (user: User, wish: Wish) => Partial<Founding>> = {
    [SpaceType.ORGANISATION](user, { spaceId }) {
      const home = spaceId && spaces.homeOf(user.id, spaceId)
      // Without a `spaceId` there is no home either, so this refuses that case too.
      if (!home || spaces.getSpace(spaceId).kind !== SpaceType.ORGANISATION) throw new Refusal('您不在该组织空间内')
      // A governor needs no tool for this; any other member goes through `mustHold`.
      if (home.role !== Role.MANAGER) mustHold(api, user, home.nodeId, ToolCode.ORG_CREATE_SUB)
      // The new organisation takes over the industry of the one above it, and its founder the
      // identity he has there. Having a parent, it starts as unsigned in `foundSpace`.
      return { parent: spaces.getNode(home.nodeId), industryId: spaces.getSpace(spaceId).industryId, identity: checkIdentity(api, user.id, home) }
    },
    [SpaceType.PROJECT](user, { industryId, isInternal, entId }) {
      if (!industries.get(industryId)) throw new Refusal('请选择所属产业生态')
      // An absent `isInternal` also needs an enterprise, since only a natural person is let
      // through without one.
      if (isInternal !== Capacity.NATURAL_PERSON && !entId) throw new Refusal('请选择您的身份')
      return { industryId, identity: checkIdentity(api, user.id, { isInternal, entId }) }
    },
    // Replaces the normal state that `foundSpace` would give, so `isAuthenticated` is false for a
    // new enterprise.
    [SpaceType.ENTERPRISE]: () => ({ state: SpaceState.UNAUTHENTICATED }),
  }

  // The two ids are optional here because each matters to one kind only; `foundings` refuses where
  // a needed one is absent.
  const newSpace = {
    spaceName: read.words(50),
    spaceType: read.oneOf(SpaceType),
    spaceId: read.optional(read.id),
    industryId: read.optional(read.id),
    ...identityReaders,
  }
  api.answer(calls.createSpace, newSpace, (user, { spaceName: name, spaceType: kind, ...wish }) => {
    checkSpaceName(kind, name)
    // The rules for the kind run before `foundSpace` writes anything, so a refused wish leaves no
    // half-made space. The founder, kind and name come last and can't be overridden by them.
    const { space } = foundSpace(api, { ...foundings[kind](user, wish), userId: user.id, kind, name })
    return toContent(api, spaces.homeOf(user.id, space.id)!)
  })
}
