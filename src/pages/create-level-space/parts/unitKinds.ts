import { getContractBetween, startOrganisationContract, startProjectContract, type ContractBaseInfo, type ContractInfo } from '@/api/contract'
import { deleteUnsignedOrganisation, getUnsignedOrganisations, renameUnsignedOrganisation } from '@/api/lowerOrganisation'
import { SpaceType } from '@/api/space'
import { deleteUnsignedWorkUnit, getUnsignedWorkUnits, renameUnsignedWorkUnit, WORK_UNIT_NAME } from '@/api/workUnit'
import { pageLink } from '@/platform/navigation'
import { getRecord } from '@/platform/storage'
import { getCurrentSpace } from '@/store/currentSpace'
import { kinds as spaceKinds } from '../../create-digital-space/parts/kinds'

/** A lower organisation or a work unit that hasn't signed yet, with the requests that act on it. */
export interface UnsignedUnit {
  opeId: number
  name: string
  createTime: string
  findContract: () => Promise<ContractBaseInfo | null>
  startContract: () => Promise<ContractInfo | null>
  rename: (name: string) => Promise<void>
  remove: () => Promise<void>
}

/** The differences between the page for lower organisations and the page for work units. */
export interface UnitKind {
  title: string
  noun: string
  picture: string
  createLink: string
  startQuestion: { title: string, note: string }
  signingTitle: string
  renameText: string
  removeText: string
  name: { placeholder: string, maxlength: number, pattern: RegExp, error: string }
  /** Those below the current organisation or work unit. There are none without one. */
  load: () => Promise<UnsignedUnit[]>
}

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

async function loadWorkUnits(): Promise<UnsignedUnit[]> {
  const { industryId, rootOpeId } = getCurrentSpace()
  const { id: partyaId, spaceId: projectId, parentId } = getRecord('current-pro-unit')
  if (!partyaId || !projectId) return []
  const units = await getUnsignedWorkUnits({ spaceId: projectId, opeId: partyaId, industryId }) ?? []
  return units.map(({ opeId, spaceId, proName, createTime, parentOpeId }) => ({
    opeId,
    name: proName,
    createTime,
    findContract: () => getContractBetween({ contType: 'CONT_PRO', partyaId: parentOpeId, partybId: opeId }),
    startContract: () => startProjectContract({ partyaId, spaceId: projectId, partybId: opeId, contName: proName, sourceId: rootOpeId, industryId }),
    rename: name => renameUnsignedWorkUnit({ spaceId, opeId, industryId, proName: name, parentId }),
    remove: () => deleteUnsignedWorkUnit({ spaceId, opeId }),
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

export const workUnits: UnitKind = {
  title: '签合同',
  noun: '工作单元',
  picture: '/static/tools/work-group.png',
  createLink: pageLink('pages/tools/sign-group/create-working-group'),
  startQuestion: { title: '去签约', note: '是否确认要创建项目合同并进入签约沟通频道？' },
  signingTitle: '该工作单元合同正在签约中，不可删除',
  renameText: '更改工作单元名称',
  removeText: '删除此工作单元',
  name: { placeholder: '请输入工作单元名称', maxlength: 10, pattern: WORK_UNIT_NAME, error: '仅限10位中英文或数字' },
  load: loadWorkUnits,
}
