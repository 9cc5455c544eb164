/*
 * Lists trials for the calls about project information, economy entities, opportunities, leads and
 * recruiting invitations. Each trial names a call, a person who makes it and the payload, and may
 * name in notFor the people it is not for. The payloads are built from demo records when the
 * function is called, so the demo data has to be in place by then. Records are chosen by state: a
 * waiting entity is reviewed, a published one is taken down and a rejected one is saved again.
 */
import * as economy from '@/api/economy'
import { deleteSearchEntry } from '@/api/industryFeed'
import * as lead from '@/api/lead'
import * as opportunity from '@/api/opportunity'
import { getProjectInfo, saveProjectInfo } from '@/api/projectInfo'
import * as recruiting from '@/api/recruitInvitation'
import { toTradingOpportunity } from '../business/opportunities.ts'
import { placeOf, trial, type Scene, type Trial } from './trial.ts'

/** What spaces and people publish in an industry. It is their own until it is published, and only they change it. */
export function businessTrials({ api, demo }: Scene): Trial[] {
  const project = placeOf(demo.spaces.storage)
  const industryId = demo.platform.industries.energy.id
  // Three entities are needed because the calls apply to different states: waiting is read and
  // reviewed, storage is taken down, and rejected is submitted again by its own side.
  const { entities: { storage, waiting, rejected }, opportunities: { cabinets, underReview }, projectInfo } = demo.business
  const { offline, application } = demo.industry
  const { forum, standards } = demo.recruiting
  // Starts from an existing opportunity in the form the API takes and replaces its economicId. The
  // same object serves both the create and the update trial.
  const offer = { ...toTradingOpportunity(api, cabinets), economicId: '' }
  // The two texts that creating and updating an invitation have in common. The trials add the
  // target: type and node for a new one, id for an existing one.
  const wording = { inviteName: '志愿者', inviteContent: '协助会务' }
  const { PUBLISHED, AWAITS_REVIEWER } = economy.EconomyStatus

  // Passed to its trial uncalled, so the search word is added only when the payload is asked for.
  // The row belongs to gu, the person who deletes it.
  const searchAsGu = () => ({ id: api.world.table('searchWords').add({ userId: demo.users.gu.id, industryId, keyword: '储能' }).id })

  // An entry of notFor is a name, or a pair of a name and fields that differ for that person.
  // Saving an economy entity uses both: gu is tried with the payload as it stands and again with
  // the storage project's spaceId, so being at home in one space must not open the entity of
  // another. Trials without notFor name nobody who is kept out. Counting a view declares
  // repeatDiffers because a second identical call changes the count again. Taking a lead offline
  // uses the lead of the application, since the lead called offline serves the other lead trials.
  return [
    trial(getProjectInfo, 'lin', project),
    trial(saveProjectInfo, 'gu', { ...projectInfo.details, spaceId: project.spaceId, contactPerson: '小周' }, { notFor: ['zhou'] }),

    trial(economy.getEconomyEntity, 'zhou', { id: waiting.id }, { notFor: ['lin'] }),
    trial(economy.getEconomyOfSpace, 'zhou', { spaceId: waiting.spaceId }, { notFor: ['lin'] }),
    trial(economy.getEconomyOfProject, 'zhou', { spaceId: waiting.spaceId }, { notFor: ['lin'] }),
    trial(economy.getApprovalRecords, 'lin', { economicId: storage.id }),
    trial(economy.saveEconomyEntity, 'zhou', { ...rejected.profile, id: rejected.id, spaceId: rejected.spaceId }, {
      notFor: ['gu', ['gu', { spaceId: project.spaceId }]],
    }),
    trial(economy.findEconomyEntities, 'gu', { industryId, status: [AWAITS_REVIEWER] }, { notFor: ['lin'] }),
    trial(economy.reviewEconomyEntity, 'gu', { spaceId: waiting.spaceId, status: PUBLISHED }, { notFor: ['lin'] }),
    trial(economy.takeDownEconomyEntity, 'gu', { spaceId: storage.spaceId }, { notFor: ['lin'] }),

    trial(opportunity.getOpportunity, 'lin', { id: underReview.id }),
    trial(opportunity.findOpportunities, 'gu', { industryId, opeId: underReview.nodeId, inviteStatus: [underReview.status] }, { notFor: ['wang'] }),
    trial(opportunity.countOpportunityView, 'lin', { id: cabinets.id }, { repeatDiffers: 'Every view counts.' }),
    trial(opportunity.createOpportunity, 'gu', offer, { notFor: ['wang'] }),
    trial(opportunity.updateOpportunity, 'gu', offer, { notFor: ['wang'] }),
    trial(opportunity.takeDownOpportunity, 'gu', { id: cabinets.id }, { notFor: ['wang'] }),

    trial(lead.getProjectLead, 'gu', { id: offline.id }),
    trial(lead.getLeadDetail, 'gu', { id: offline.id }),
    trial(lead.findLeads, 'gu', { industryId, createBy: offline.createBy, projectStatus: offline.projectStatus }),
    trial(lead.updateLead, 'gu', offline),
    trial(lead.deleteLead, 'gu', { id: offline.id }),
    trial(lead.takeLeadOffline, 'gu', { id: application.leadId }),
    trial(lead.answerLeadApplication, 'gu', { id: application.id, status: lead.LeadAnswer.AGREE }, { notFor: ['chen'] }),
    trial(deleteSearchEntry, 'gu', searchAsGu),

    trial(recruiting.getInvitation, 'gu', { id: forum.id }),
    trial(recruiting.findSpaceInvitations, 'gu', { inviteType: forum.type, spaceId: forum.spaceId }, { notFor: ['zhou'] }),
    trial(recruiting.findCommunicationRecords, 'gu', { inviteId: standards.id }, { notFor: ['zhou'] }),
    trial(recruiting.createInvitation, 'gu', { ...wording, opeType: forum.type, opeId: forum.nodeId }, { notFor: ['zhou'] }),
    trial(recruiting.updateInvitation, 'gu', { ...wording, id: forum.id }, { notFor: ['zhou'] }),
    trial(recruiting.setInviteStatus, 'gu', { id: standards.id, inviteStatus: recruiting.InviteStatus.DELISTED }, { notFor: ['zhou'] }),
  ]
}
