import { get, path, post } from '@/common/request'
import type { SpaceNode, SpaceType } from './space'

type Id = number | string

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
export interface AddressBookMember {
  userId: number
  nickName: string
  headImageUrl?: string
  /** "MANAGER" governs. */
  roleKey: string
  /** 0: a friend of the user. */
  isFriend: number
}

export const getAddressBook = (kind: 'pro' | 'org' | 'ent') => get<AddressBookSpace[] | null>(`/v1-zanth/zanth-core-biz/app/new-${kind}/addressBook`)
export const getAddressBookList = (node: { spaceId?: Id, spaceType?: Id, opeId?: Id }) =>
  post<AddressBookMember[] | null>('/v1-zanth/zanth-core-biz/app/digital-space-member/addressBookList', node)

/** Both answer with the top of the tree that holds the node. */
export const getOrgTree = (opeId?: Id) => get<SpaceNode | null>(path`/v1-zanth/zanth-core-biz/app/new-org/getTreeByOrgId/${opeId}`)
export const getProTree = (spaceId?: Id, opeId?: Id) =>
  get<SpaceNode | null>(path`/v1-zanth/zanth-core-biz/app/new-pro/getTreeByProId/${spaceId}/${opeId}`)
