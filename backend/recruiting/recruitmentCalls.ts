/*
 * Lets spaces publish, edit, list and find invitations. Changes go through a check of the tool
 * that belongs to the invitation's type, while browsing shows listed invitations to anyone. The
 * wording of a draft is settled by toWording both when it is created and when it is edited. An
 * invitation moves between listed and delisted, and has to be off the list before its text can
 * change.
 */
import { OpportunityStatus } from '@/api/opportunity'
import { createInvitation, findEcologicalInvitations, findSpaceInvitations, getInvitation, getOpenPositions } from '@/api/recruitInvitation'
import { InviteStatus, maxLengths, RecruitType, setInviteStatus, updateInvitation } from '@/api/recruitInvitation'
import type { EcologicalInvitationEntry, InvitationDraft, RecruitInvitation } from '@/api/recruitInvitation'
import { SpaceState } from '@/api/space'
import { pageOf, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { Spaces } from '../spaces/spaces.ts'
import { holds, mustHold } from '../tools/holdings.ts'
import type { User } from '../users/records.ts'
import type { Recruitment, Wording } from './records.ts'
import { getManaged, listAgain, mayManage, publishRecruitment, recruitmentsWhere, toInvitation, toolCodes } from './recruitments.ts'

const inviteType = read.oneOf(RecruitType)
/**
 * Creating and editing spread the same readers, so both keep the same length limits. The business
 * is optional here because only toWording knows whether the type needs it.
 */
const readTexts = {
  inviteName: read.words(maxLengths.inviteName),
  inviteContent: read.words(maxLengths.inviteContent),
  business: read.optional(read.words(maxLengths.business)),
}

/**
 * Ecological invitations lose any business that was sent along. For the other type a missing or
 * empty one is refused, so a stored partner invitation has one.
 */
function toWording(type: RecruitType, { inviteName: name, inviteContent: content, business }: Pick<InvitationDraft, keyof typeof readTexts>): Wording {
  if (type === RecruitType.ECOLOGICAL) return { name, content }
  if (!business) throw new Refusal('请填写经营业态')
  return { name, content, business }
}

export function recruitmentCalls(api: Api): void {
  const spaces = new Spaces(api)
  // Filters the table anew on each call, so a change of status shows in the next search.
  const listed = (type: RecruitType) => recruitmentsWhere(api, row => row.type === type && row.status === InviteStatus.LISTED)

  api.answer(createInvitation, { opeType: inviteType, opeId: read.id, ...readTexts }, (user, { opeType: type, opeId, ...texts }) => {
    // The tool comes first, so someone without it learns nothing about whether the node is signed.
    mustHold(api, user, opeId, toolCodes[type])
    const { isSigned, isTaskGroup } = spaces.getNode(opeId)
    if (!isSigned || isTaskGroup) throw new Refusal('完成签约后才可发布邀请')
    return publishRecruitment(api, user.id, opeId, type, toWording(type, texts)).id
  })

  // The type is taken from the stored row and cannot be changed by an edit. Saving also lists the
  // invitation again, so no separate call is needed.
  api.answer(updateInvitation, { id: read.id, ...readTexts }, (user, { id, ...texts }) => {
    const recruitment = getManaged(api, user, id)
    if (recruitment.status === InviteStatus.LISTED) throw new Refusal('请先下架再编辑')
    // toWording runs before anything is assigned, so a refused text leaves the row unchanged.
    Object.assign(recruitment, toWording(recruitment.type, texts))
    listAgain(api, user.id, recruitment)
    return id
  })

  api.answer(setInviteStatus, { id: read.id, inviteStatus: read.oneOf(InviteStatus) }, (user, { id, inviteStatus }) => {
    const recruitment = getManaged(api, user, id)
    // Listing goes through listAgain, as it does after an edit, while any other status is simply
    // written.
    if (inviteStatus === InviteStatus.LISTED) listAgain(api, user.id, recruitment)
    else recruitment.status = inviteStatus
  })

  /** A trading opportunity is a kind of invitation to the app, but nobody replies to it with a contract. */
  function findOpportunity(user: User, id: number): RecruitInvitation | null {
    const opportunity = api.world.table('opportunities').get(id)
    if (!opportunity) return null
    const { name, content, status, spaceId, nodeId, createBy } = opportunity
    // An unpublished opportunity is shown just to people who have a home in its space. Others get
    // null, as for an unknown id.
    if (status !== OpportunityStatus.PUBLISHED && !spaces.homeOf(user.id, spaceId)) return null
    const texts = { inviteName: name, inviteContent: content }
    return { id, inviteType: '1', opeType: 1, ...texts, inviteStatus: status, spaceId, opeId: nodeId, signUserId: createBy, inviteUserHeaderImgList: [] }
  }

  // The id is tried as a recruitment first, and as an opportunity only if no such row exists.
  api.answer(getInvitation, { id: read.id }, (user, { id }) => {
    const recruitment = api.world.table('recruitments').get(id)
    if (!recruitment) return findOpportunity(user, id)
    const isVisible = recruitment.status === InviteStatus.LISTED || mayManage(api, user.id, recruitment)
    return isVisible ? toInvitation(api, user.id, recruitment) : null
  })

  api.answer(findSpaceInvitations, { inviteType, spaceId: read.id, ...read.paging }, (user, { inviteType: type, spaceId, ...paging }) => {
    // The tool may be held at a lower node, so all of the user's places in the space are searched.
    // Without a match, the main node is where mustHold refuses.
    const toolPlace = spaces.membershipsOf(user.id, spaceId).find(({ nodeId }) => holds(api, user.id, nodeId, toolCodes[type]))
    mustHold(api, user, toolPlace?.nodeId ?? spaces.mainNodeOf(spaceId).id, toolCodes[type])
    const managed = recruitmentsWhere(api, row => row.spaceId === spaceId && mayManage(api, user.id, row))
    // Paging comes last, so it counts only what this user may manage.
    return pageOf(managed.map(row => toInvitation(api, user.id, row)), paging)
  })

  // The id is that of the space, not of a node or an invitation.
  api.answer(getOpenPositions, { inviteType, id: read.id }, (user, { inviteType: type, id }) =>
    listed(type).filter(({ spaceId }) => spaceId === id).map(row => toInvitation(api, user.id, row)))

  // The entry joins the invitation with its space. Any state other than NORMAL reads as abnormal.
  function toEntry({ id, name, content, spaceId, nodeId }: Recruitment): EcologicalInvitationEntry {
    const { picture, name: spaceName, did, state } = spaces.getSpace(spaceId)
    return {
      ecologicalInviteResp: { id, inviteName: name, inviteContent: content },
      spaceResp: { id: spaceId, opeId: nodeId, spaceImg: picture, spaceName, did, spaceStateText: state === SpaceState.NORMAL ? '正常' : '异常' },
    }
  }

  // The industry is that of the space, as an invitation has none of its own. Filtering before
  // paging keeps other industries from leaving gaps in a page.
  api.answer(findEcologicalInvitations, { industryId: read.id, ...read.paging }, (_user, { industryId, ...paging }) =>
    pageOf(listed(RecruitType.ECOLOGICAL).filter(({ spaceId }) => spaces.getSpace(spaceId).industryId === industryId).map(toEntry), paging))
}
