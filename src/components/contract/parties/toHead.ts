import { isInvited, type ContractMember, type MemberTag } from '@/api/contractMember'
import { toMemberTags } from '@/common/memberTags'

const badgeTags: MemberTag[] = ['AGENT', 'AUTHORIZER', 'INITIATOR']

/** A member as `kz-profile-head` draws him. */
export const toHead = (member: ContractMember) => ({
  id: member.userId,
  url: member.headImage,
  name: member.userNickName,
  isWaiting: isInvited(member),
  role: toMemberTags(member.memberTagList.filter(tag => badgeTags.includes(tag))),
})
