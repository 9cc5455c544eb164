import type { ContractType } from '@/api/contract'

type Section = 'text' | 'amount' | 'charter' | 'targets' | 'credential' | 'shares' | 'posts' | 'tools' | 'rules'

interface PreviewKind {
  title: string
  /** The title while the page is about one person's position. */
  holderTitle?: string
  /** What the members of party A and of party B are called. */
  groups: [string, string]
  /** What follows the parties. */
  sections: Section[]
}

const parties: PreviewKind['groups'] = ['甲方成员', '乙方成员']

export const previewKinds: Record<ContractType, PreviewKind> = {
  CONT_ENT_JOB: { title: '企业岗位合约详情', groups: parties, sections: ['credential', 'tools'] },
  CONT_ORG: { title: '组织合约详情', groups: ['上级组织成员', '下级组织成员'], sections: ['text', 'charter', 'targets', 'tools'] },
  CONT_ORG_JOB: { title: '组织岗位合约详情', holderTitle: '组织数字空间岗位详情', groups: ['委任方成员', '受任方成员'], sections: ['credential', 'tools', 'rules'] },
  CONT_PRO: { title: '项目合同', holderTitle: '项目数字空间岗位详情', groups: parties, sections: ['text', 'amount', 'shares', 'posts'] },
  CONT_INDUSTRY: { title: '产业入住合同', groups: parties, sections: ['text'] },
}
