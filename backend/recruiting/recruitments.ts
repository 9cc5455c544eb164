import { InviteStatus, RecruitType, type RecruitInvitation } from '@/api/recruitInvitation'
import { ToolCode } from '@/api/tool'
import { findOwnEnterprise } from '../contracts/members.ts'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { sendNotice } from '../notices/notices.ts'
import { Spaces } from '../spaces/spaces.ts'
import { holdersOf, holds, mustHold, onHoldingsChanged } from '../tools/holdings.ts'
import type { User } from '../users/records.ts'
import { pictureOf, signingName } from '../users/users.ts'
import type { Recruitment, Reply, Wording } from './records.ts'

/** Each tool exists in one kind of space only, so holding it settles that the type fits the space. */
export const toolCodes = { [RecruitType.ECOLOGICAL]: ToolCode.ORG_ECO_POS_INVITE, [RecruitType.PARTNER]: ToolCode.PROJECT_PARTNER_INVITE }

export function getRecruitment({ world }: Api, id: number): Recruitment {
  const recruitment = world.table('recruitments').get(id)
  if (!recruitment) throw new Refusal('邀请不存在')
  return recruitment
}

/** The newest comes first. */
export const recruitmentsWhere = ({ world }: Api, test: (row: Recruitment) => boolean): Recruitment[] => world.table('recruitments').filter(test).reverse()

export const repliesTo = ({ world }: Api, id: number): Reply[] => world.table('recruitmentReplies').filter(({ recruitmentId }) => recruitmentId === id)

/** Whoever holds the tool at the top of a project also manages the invitations of its work units. */
export const mayManage = (api: Api, userId: number, { type, nodeId, spaceId }: Recruitment): boolean =>
  [nodeId, new Spaces(api).mainNodeOf(spaceId).id].some(id => holds(api, userId, id, toolCodes[type]))

export function getManaged(api: Api, user: User, id: number): Recruitment {
  const recruitment = getRecruitment(api, id)
  if (!mayManage(api, user.id, recruitment)) mustHold(api, user, recruitment.nodeId, toolCodes[recruitment.type])
  return recruitment
}

const hasRepresentative = (api: Api, recruitment: Recruitment): boolean => mayManage(api, recruitment.representativeId, recruitment)

export function publishRecruitment(api: Api, representativeId: number, nodeId: number, type: RecruitType, wording: Wording): Recruitment {
  const { spaceId } = new Spaces(api).getNode(nodeId)
  return api.world.table('recruitments').add({ ...wording, type, status: InviteStatus.LISTED, spaceId, nodeId, representativeId })
}

/** If the representative has lost the tool meanwhile, whoever lists the invitation again takes his place. */
export function listAgain(api: Api, userId: number, recruitment: Recruitment): void {
  if (!hasRepresentative(api, recruitment)) recruitment.representativeId = userId
  recruitment.status = InviteStatus.LISTED
}

/** An invitation passes to another holder of the tool when its representative has lost it. Without one it is delisted, since nobody could sign with those who reply. */
export function followRepresentatives(api: Api): void {
  onHoldingsChanged(api, () => {
    for (const recruitment of recruitmentsWhere(api, row => row.status === InviteStatus.LISTED && !hasRepresentative(api, row))) {
      const { type, nodeId, spaceId, name } = recruitment
      const [userId] = [nodeId, new Spaces(api).mainNodeOf(spaceId).id].flatMap(id => holdersOf(api, id, toolCodes[type]))
      if (!userId) {
        recruitment.status = InviteStatus.DELISTED
        continue
      }
      recruitment.representativeId = userId
      sendNotice(api, { userId, templateType: 'XTXX', title: '邀请方代表变更', content: `原代表已无权限，邀请「${name}」由您继续负责` })
    }
  })
}

function describeEnterprise(api: Api, { representativeId, nodeId, spaceId }: Recruitment): Partial<RecruitInvitation> {
  const spaces = new Spaces(api)
  const entId = spaces.homeOf(representativeId, spaceId) && findOwnEnterprise(api, representativeId, nodeId)
  if (!entId) return {}
  const { id, did, picture } = spaces.spaceOf(entId)
  return { entSpaceId: id, entSpaceName: spaces.getNode(entId).name, entSpaceDid: did, memberCount: spaces.fullMembersOf(entId).length, logo: picture }
}

/** Only those who manage an invitation learn who has replied. */
export function toInvitation(api: Api, viewerId: number, recruitment: Recruitment): RecruitInvitation {
  const spaces = new Spaces(api)
  const { id, type, name, content, business, status, spaceId, nodeId, representativeId } = recruitment
  const space = spaces.getSpace(spaceId)
  const representative = spaces.users.get(representativeId)
  const replies = mayManage(api, viewerId, recruitment) ? repliesTo(api, id) : []
  return {
    id,
    inviteType: `${type}`,
    opeType: type,
    inviteName: name,
    inviteContent: content,
    business,
    inviteStatus: status,
    industryId: space.industryId,
    spaceId,
    spaceName: space.name,
    spaceImg: space.picture,
    opeId: nodeId,
    signUserId: representativeId,
    signUserName: representative && signingName(representative),
    signUserHeaderImg: representative && pictureOf(representative),
    inviteUserHeaderImgList: replies.map(({ userId }) => pictureOf(spaces.users.get(userId)!)),
    ...type === RecruitType.PARTNER && describeEnterprise(api, recruitment),
  }
}
