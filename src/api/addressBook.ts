import { call, type Id } from '@/common/call'
import type { Role, SpaceNode, SpacePlace, SpaceType } from './space'

export interface AddressBookSpace {
  spaceId: number
  spaceType: SpaceType
  /** The node that the entry stands for. */
  opeId: number
  spaceName: string
  spaceImg?: string
  memberNum: number
  /** The organisations below the top one. */
  children?: AddressBookSpace[]
}
export const getProAddressBook = call.get<void, AddressBookSpace[] | null>('/zanth-core-biz/app/new-pro/addressBook')
export const getOrgAddressBook = call.get<void, AddressBookSpace[] | null>('/zanth-core-biz/app/new-org/addressBook')
export const getEntAddressBook = call.get<void, AddressBookSpace[] | null>('/zanth-core-biz/app/new-ent/addressBook')

/** The field `isFriend`: whether a member is a friend of the user. */
export const IsFriend = { YES: 0, NO: 1 } as const

export interface AddressBookMember { userId: number, nickName: string, headImageUrl?: string, roleKey: Role, isFriend: number }
export const getAddressBookList = call.post<Partial<SpacePlace>, AddressBookMember[] | null>('/zanth-core-biz/app/digital-space-member/addressBookList')

/** Both calls answer with the root of the tree that contains the node. */
export const getOrgTree = call.get<{ opeId?: Id }, SpaceNode | null>('/zanth-core-biz/app/new-org/getTreeByOrgId/:opeId')
export const getProTree = call.get<{ spaceId?: Id, opeId?: Id }, SpaceNode | null>('/zanth-core-biz/app/new-pro/getTreeByProId/:spaceId/:opeId')
