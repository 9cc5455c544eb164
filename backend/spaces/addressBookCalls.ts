import { getAddressBookList, getEntAddressBook, getOrgAddressBook, getProAddressBook, IsFriend, type AddressBookSpace } from '@/api/addressBook'
import { SpaceType } from '@/api/space'
import { findFriendship } from '../contacts/friends.ts'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import type { Node } from './records.ts'
import { Spaces } from './spaces.ts'

export function addressBookCalls(api: Api): void {
  const spaces = new Spaces(api)

  const nodesOf = (userId: number): Node[] => spaces.memberships.filter(row => row.userId === userId).map(({ nodeId }) => spaces.getNode(nodeId))
  const nodesOfKind = (userId: number, kind: SpaceType) => nodesOf(userId).filter(({ spaceId }) => spaces.getSpace(spaceId).kind === kind)

  function toEntry({ id, spaceId, name }: Node): AddressBookSpace {
    const { kind, picture } = spaces.getSpace(spaceId)
    return { spaceId, spaceType: kind, opeId: id, spaceName: name, spaceImg: picture, memberNum: spaces.fullMembersOf(id).length }
  }

  api.answer(getProAddressBook, {}, user => nodesOfKind(user.id, SpaceType.PROJECT).map(toEntry))
  api.answer(getEntAddressBook, {}, user => nodesOfKind(user.id, SpaceType.ENTERPRISE).map(toEntry))
  api.answer(getOrgAddressBook, {}, (user) => {
    const joined = nodesOfKind(user.id, SpaceType.ORGANISATION)
    return [...new Set(joined.map(({ rootId }) => rootId))]
      .map(rootId => ({ ...toEntry(spaces.getNode(rootId)), children: joined.filter(node => node.rootId === rootId).map(toEntry) }))
  })

  // A member of any node may see the people of the whole tree.
  api.answer(getAddressBookList, { opeId: read.id }, (user, { opeId }) => {
    const { rootId } = spaces.getNode(opeId)
    if (!nodesOf(user.id).some(node => node.rootId === rootId)) throw new Refusal('您不在该数字空间内')
    return spaces.fullMembersOf(opeId).map(({ userId, spaceId, role }) => {
      const { nickName, headImageUrl } = spaces.personIn(spaceId, userId)
      return { userId, nickName, headImageUrl, roleKey: role, isFriend: findFriendship(api, user.id, userId) ? IsFriend.YES : IsFriend.NO }
    })
  })
}
