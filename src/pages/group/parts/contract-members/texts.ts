/** The words in which the five member pages differ. */
import type { ContractType } from '@/api/contract'
import type { Party } from '@/api/contractMember'

interface PageTexts {
  purpose: string
  sections: Record<Party, { title: string, emptyText: string }>
  /** Shown after the back end's own message. */
  removalFailed?: string
}

const plainSections = {
  PARTY_A: { title: '甲方成员', emptyText: '暂未添加甲方人员' },
  PARTY_B: { title: '乙方成员', emptyText: '暂未添加乙方人员' },
}

export const pageTexts: Record<ContractType, PageTexts> = {
  CONT_ENT_JOB: { purpose: '这里是企业数字空间内用于成员岗位签约的专属频道', sections: plainSections },
  CONT_PRO: { purpose: '这里是项目数字空间内用于商业合同签约的专属频道', sections: plainSections },
  CONT_INDUSTRY: { purpose: '这里是产业与企业运营合约签署的专属频道', sections: plainSections },
  CONT_ORG: {
    purpose: '这里是组织数字空间内用于上下级组织间签约的专属频道',
    sections: {
      PARTY_A: { title: '上级组织成员', emptyText: '暂未添加上级组织成员' },
      PARTY_B: { title: '下级组织成员', emptyText: '暂未添加下级组织人员' },
    },
  },
  CONT_ORG_JOB: {
    purpose: '这里是组织数字空间内用于成员岗位签约的专属频道',
    sections: {
      PARTY_A: { title: '委任方成员', emptyText: '暂未添加委任方成员' },
      PARTY_B: { title: '受任方成员', emptyText: '暂未添加受任方成员' },
    },
    removalFailed: '移除失败，请稍后重试',
  },
}

/** What is asked and told when a whole party goes. Only project and organisation contracts let it. */
export function getPartyTexts(kind: ContractType, party: Party) {
  if (kind === 'CONT_ORG') {
    const name = party === 'PARTY_A' ? '上级组织' : '下级组织'
    return {
      removeAll: `是否确认要将${name}全部成员(包含签约代表)移出签约?`,
      removedAll: `您移除全部${name}成员`,
      leaveChoice: '请选择您的操作',
      alone: '仅自己退出',
      together: `${name}全员退出`,
      leadOut: `是否确认要带领${name}团队全部退出该签约以及对应的沟通频道？`,
    }
  }
  const name = party === 'PARTY_A' ? '甲方' : '乙方'
  return {
    removeAll: `是否确认要将${name}全部成员（包含签约代表）移出签约？`,
    removedAll: `您移除全部${name}成员`,
    leaveChoice: '请选择退出方式',
    alone: `仅自己退出，其他${name}成员留在签约`,
    together: `带领所有${name}成员一起退出签约`,
    leadOut: `是否确认要带领${name}团队全部退出该签约以及对应的沟通频道`,
  }
}
