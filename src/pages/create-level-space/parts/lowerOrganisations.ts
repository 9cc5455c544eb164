import { getContractBetween, startOrganisationContract } from '@/api/contract'
import { deleteUnsignedOrganisation, getUnsignedOrganisations, renameUnsignedOrganisation } from '@/api/lowerOrganisation'
import { SpaceType } from '@/api/space'
import type { UnitKind, UnsignedUnit } from '@/components/space/unsigned-units/unitKind'
import { pageLink } from '@/platform/navigation'
import { getCurrentSpace } from '@/store/currentSpace'
import { kinds as spaceKinds } from '@/utils/spaceKinds'

async function loadOrganisations(): Promise<UnsignedUnit[]> {
  const { id: partyaSpaceId, opeId: partyaId, industryId } = getCurrentSpace()
  if (!partyaSpaceId || !partyaId) return []
  const organisations = await getUnsignedOrganisations({ spaceId: partyaSpaceId, opeId: partyaId, industryId }) ?? []
  return organisations.map(({ opeId, spaceId, spaceName, createTime, entId, rootOrgId }) => ({
    opeId,
    name: spaceName,
    createTime,
    findContract: () => getContractBetween({ contType: 'CONT_ORG', partyaId, partybId: opeId }),
    startContract: () => startOrganisationContract({
      partyaId,
      partyaSpaceId,
      partybId: opeId,
      partybSpaceId: spaceId,
      contName: spaceName,
      sourceId: rootOrgId,
      industryId,
      rootOrgEntId: entId,
    }),
    rename: name => renameUnsignedOrganisation({ spaceId, opeId, industryId, spaceName: name }),
    remove: () => deleteUnsignedOrganisation({ spaceId, opeId }),
  }))
}

const { placeholder, maxlength, rule } = spaceKinds[SpaceType.ORGANISATION]

export const lowerOrganisations: UnitKind = {
  title: '创建下级组织并签约',
  noun: '下级组织',
  picture: '/static/space/organisation.png',
  createLink: pageLink('pages/create-digital-space/createspaceedit', { type: SpaceType.ORGANISATION }),
  startQuestion: { title: '创建组织合约并签约', note: '是否确认要创建组织合约并进入签约沟通频道？' },
  signingTitle: '该组织合约正在签约中，不可删除',
  renameText: '更改下级组织数字空间名称',
  removeText: '删除此工作组',
  name: { placeholder, maxlength, ...rule! },
  load: loadOrganisations,
}
