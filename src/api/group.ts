import { del, get, path, post } from '@/common/request'
import type { ChatGroup } from './im'

type Id = number | string

export const getGroup = (id: Id) => get<ChatGroup>(path`/v1-zanth/im/group/find/${id}`)
export const renameGroup = (id: Id, name: string) => post('/v1-zanth/im/group/updateGroupName', { id, name })
export const inviteToGroup = (groupId: Id, friendIds: Id[]) => post('/v1-zanth/im/group/invite', { groupId, friendIds })
export const quitGroup = (id: Id) => del(path`/v1-zanth/im/group/quit/${id}`)
