import { saveOrgTargets, type OrgTarget } from '@/api/contractModule'
import { saveModule } from '@/store/contractSaves'

/** The stored targets, each with a name: they are found by their names, and many back ends leave out an empty name. */
export const readTargets = (targets: OrgTarget[] = []): OrgTarget[] => targets.map(target => ({ ...target, targetName: target.targetName ?? '' }))

type TargetsChange = (targets: OrgTarget[], readAgain: () => Promise<OrgTarget[]>) => OrgTarget[] | Promise<OrgTarget[]>

export const changeOrgItem = (change: TargetsChange): Promise<void> => saveModule({
  moduleType: 'ORG_TARGET',
  change: async ({ orgTargetRespList }, read) =>
    ({ orgTargetRespList: await change(readTargets(orgTargetRespList), async () => readTargets((await read()).orgTargetRespList)) }),
  send: saveOrgTargets,
})
