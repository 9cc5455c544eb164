import { getContractBetween, startProjectContract } from '@/api/contract'
import { deleteUnsignedWorkUnit, getUnsignedWorkUnits, renameUnsignedWorkUnit, WORK_UNIT_NAME } from '@/api/workUnit'
import type { UnitKind, UnsignedUnit } from '@/components/space/unsigned-units/unitKind'
import { pageLink } from '@/platform/navigation'
import { findWorkUnit, getCurrentSpace } from '@/store/currentSpace'

async function loadWorkUnits(): Promise<UnsignedUnit[]> {
  const { industryId, rootOpeId } = getCurrentSpace()
  const { id: partyaId, spaceId: projectId, parentId } = await findWorkUnit()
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
