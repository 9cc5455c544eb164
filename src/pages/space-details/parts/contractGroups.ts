/*
 * Defines the contract groups that the homes of projects, organisations and enterprises list, and
 * how each group is searched. A group's `find` takes the space and the user's choice of stage and
 * ownership, and turns them into a back-end filter. The groups differ mainly in which party the
 * space's `opeId` stands for and in how a stage is expressed. Nothing is kept here between
 * searches.
 */
import { contractStatuses, findStageContracts, isInForce, type ContractFilter, type StageContract } from '@/api/contract'
import type { SpaceContent } from '@/api/space'
import { spaceStore } from '@/store/spaceStore'
import type { ContractStage } from './contractStages'
import type { Entry, Home } from './home'
import { creation, isTopLevel } from './organisation'
import { signing } from './project'

/**
 * An empty `stageSts` means that no stage is chosen.
 */
export interface ContractChoice { stageSts: ContractStage | '', myselfFlag: 'Y' | 'N' }

/** Contracts that a home lists under one heading. */
export interface ContractGroup {
  name: string
  /** The stages that the filter offers. */
  stages: ContractStage[]
  isShown?: (home: Home) => boolean
  /** The entry that creates a new contract of this group. */
  creation?: Entry
  find: (space: SpaceContent, choice: ContractChoice) => Promise<StageContract[]>
}

const allStages: ContractStage[] = ['EDITING', 'EXECUTION', 'RE_EDIT', 'COMPLETE', 'OVERDUE']
/**
 * Also the three stages for which `industryStages` has a filter; a stage added here needs one
 * there, or choosing it would not narrow the industry contracts.
 */
const openStages: ContractStage[] = ['EDITING', 'EXECUTION', 'RE_EDIT']

export const projectContracts: ContractGroup[] = [{
  name: '合约',
  stages: allStages,
  creation: signing,
  find: ({ opeId }, { myselfFlag, stageSts }) => spaceStore.getContractList('CONT_PRO', opeId, myselfFlag, stageSts),
}]

/**
 * Searches under the root organisation, while `toFilter` decides on which side of the contract the
 * space stands. With `opeId` 71 and `rootOpeId` 70, lower contracts are asked for with `sourceId`
 * 70 and `partyaId` 71, superior ones with `partybId` 71.
 */
const findOfOrganisation = (toFilter: (opeId: number) => ContractFilter) => ({ opeId, rootOpeId }: SpaceContent, choice: ContractChoice) =>
  findStageContracts({ sourceId: rootOpeId, ...toFilter(opeId), ...choice, isHasModule: 'Y' })

export const organisationContracts: ContractGroup[] = [
  {
    name: '下级合约',
    stages: allStages,
    isShown: home => !home.isTemporary,
    creation,
    find: findOfOrganisation(partyaId => ({ contType: 'CONT_ORG', partyaId })),
  },
  {
    name: '上级合约',
    stages: [],
    isShown: home => !isTopLevel(home),
    find: findOfOrganisation(partybId => ({ contType: 'CONT_ORG', partybId })),
  },
  { name: '组织岗位合约', stages: openStages, find: findOfOrganisation(partyaId => ({ contType: 'CONT_ORG_JOB', partyaId })) },
]

/**
 * Signing and re-signing go through the same steps, so EDITING and RE_EDIT share this list and are
 * told apart by `signedFlag`.
 */
const signingSteps = [...contractStatuses.filter(sts => !isInForce(sts)), 'SIGN_CONFIRMING']
/** Industry contracts are filtered by their signing status, not by stage. */
const industryStages: { [stage in ContractStage | '']?: Partial<ContractFilter> } = {
  EDITING: { stsList: signingSteps, signedFlag: 'N' },
  EXECUTION: { stsList: ['SIGNED_SUCCESS', 'REDIT_CONFIRMING'] },
  RE_EDIT: { stsList: signingSteps, signedFlag: 'Y' },
}

export const enterpriseContracts: ContractGroup[] = [
  {
    name: '项目合同',
    stages: allStages,
    find: ({ opeId }, choice) => findStageContracts({ contType: 'CONT_PRO', unionPartyEntIds: [opeId], ...choice }),
  },
  {
    name: '产业运营合同',
    stages: openStages,
    // `stageSts` is not passed on but translated. An empty choice has no entry in
    // `industryStages`, and spreading undefined adds no condition, so contracts of every status
    // are asked for.
    find: ({ opeId }, { myselfFlag, stageSts }) =>
      findStageContracts({ contType: 'CONT_INDUSTRY', unionPartyEntIds: [opeId], myselfFlag, ...industryStages[stageSts] }),
  },
]
