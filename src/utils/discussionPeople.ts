import { getChannelMembers, type ChannelMember } from '@/api/channel'
import type { Participant } from '@/api/discussionTool'
import { Role, SpaceType, type SpaceContent } from '@/api/space'
import { getDistinctMembers, getMemberships } from '@/api/spaceMember'
import type { Id } from '@/common/call'
import { isSame } from '@/common/isSame'
import { getUserId } from '@/common/login'

/** Someone who can be asked into a discussion, a vote or a score. */
export interface Candidate { userId: number, nickName: string, headImageUrl: string, roleText?: string }

/** The members of a space, without those who are there only to sign. A project's members are spread over its work units. */
export async function getSpaceCandidates({ id: spaceId, opeId, spaceType }: Pick<SpaceContent, 'id' | 'opeId' | 'spaceType'>): Promise<Candidate[]> {
  const query = { spaceId, spaceType, excludeRoleKeySet: [Role.TEMPORARY_USER, Role.TEMPORARY_MANAGER] }
  const members = Number(spaceType) === SpaceType.PROJECT ? await getDistinctMembers(query) : await getMemberships({ ...query, opeId })
  return members ?? []
}

export async function getPresentMembers(channelId: Id): Promise<ChannelMember[]> {
  const members = await getChannelMembers({ id: channelId })
  return members?.filter(({ quit }) => !quit) ?? []
}

export const toCandidate = ({ userId, userNickName, headImage }: Pick<ChannelMember, 'userId' | 'userNickName' | 'headImage'>): Candidate =>
  ({ userId, nickName: userNickName, headImageUrl: headImage })

export const toParticipant = ({ userId, nickName, headImageUrl }: Candidate): Participant =>
  ({ userId, userName: nickName, userAvatar: headImageUrl, isManager: isSame(userId, getUserId()) })
