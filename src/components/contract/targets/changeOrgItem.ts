import { saveOrgTargets, type OrgTarget } from '@/api/contractModule'
import { saveModule } from '@/store/contractSaves'

type TargetsChange = (targets: OrgTarget[], readAgain: () => Promise<OrgTarget[]>) => OrgTarget[] | Promise<OrgTarget[]>

export const changeOrgItem = (change: TargetsChange): Promise<void> => saveModule({
  moduleType: 'ORG_TARGET',
  change: async ({ orgTargetRespList }, read) =>
    ({ orgTargetRespList: await change(orgTargetRespList ?? [], async () => (await read()).orgTargetRespList ?? []) }),
  send: saveOrgTargets,
})
