import { opportunityTextRule, opportunityTitleRule } from '@/api/businessRules'
import { getUserIdentity } from '@/api/joining'
import { getOpportunity, OPPORTUNITY_TYPE, type OpportunityContent, type OpportunityDraft } from '@/api/opportunity'
import type { Id } from '@/common/call'
import { getUserId } from '@/common/login'
import { findWorkUnit, getCurrentSpace } from '@/store/currentSpace'
import { userStore } from '@/store/userStore'

const WORK_UNIT_TYPE = 1
/** The back end leaves out the lists of a stored opportunity that are empty. */
const emptyLists = () => ({ pictureUrls: [], attachmentUrls: [], labels: [], credentials: [] })

async function emptyOpportunity() {
  const { id: spaceId, spaceName, industryId } = getCurrentSpace()
  const { id: opeId } = await findWorkUnit()
  if (!spaceId || !opeId) return null
  const classification = { categoryOneId: '', categoryOneName: '', categoryTwoId: '', categoryTwoName: '' }
  return { ...classification, inviteName: '', inviteContent: '', spaceId, spaceName, industryId, opeId }
}

/** What the form starts from: the stored opportunity, which stays in its work unit, or an empty one for the selected unit. */
export async function loadDraft(id?: Id): Promise<OpportunityDraft | null> {
  const opportunity = id ? await getOpportunity({ id }) : await emptyOpportunity()
  if (!opportunity) return null
  const identity = await getUserIdentity({ spaceId: opportunity.spaceId, opeId: opportunity.opeId })
  return {
    ...emptyLists(),
    ...opportunity,
    inviteType: OPPORTUNITY_TYPE,
    opeType: WORK_UNIT_TYPE,
    economicId: '',
    entId: identity?.entId ?? null,
    entName: identity?.name ?? '',
    signUserId: getUserId(),
    inviteHeadImg: userStore.userInfo.headImageUrl,
  }
}

export const isComplete = ({ categoryOneId, inviteName, inviteContent, pictureUrls, credentials }: OpportunityContent): boolean =>
  !!categoryOneId && !opportunityTitleRule(inviteName) && !opportunityTextRule(inviteContent) && pictureUrls.length > 0 && credentials.length > 0
