import type { ProjectLead } from '@/api/lead'
import { formatBudget } from '@/components/industry/budget'
import { findPreview, toThumb } from '@/components/industry/projectFiles'

interface LeadLook {
  /** The names of the cooperation modes, by their code. */
  modes: string[]
  unknownMode: string
  budget: (amount: string) => string
  /** The first file is shown, where other lists prefer the video. */
  showsFirstFile?: boolean
  showsAddress?: boolean
}

const modes = ['资源入股', '合作经营', '寻求投资', '顾问咨询']

/** Each list words a lead in its own way. */
const looks = {
  feed: { modes, unknownMode: '-', budget: amount => `项目预算：${amount}万元`, showsFirstFile: true, showsAddress: true },
  library: { modes: ['资源入股', '合作经营', '寻求合作'], unknownMode: '顾问咨询', budget: amount => `项目预算： ${amount}万`, showsFirstFile: true },
  own: { modes: ['资源入股', '合作经营', '寻求投资', '咨询顾问'], unknownMode: '', budget: amount => `项目预算：${amount}万`, showsAddress: true },
  search: { modes, unknownMode: '-', budget: amount => `项目预算：${amount}万` },
} satisfies Record<string, LeadLook>

export type LeadList = keyof typeof looks

export function describeLead(lead: ProjectLead, list: LeadList) {
  const look: LeadLook = looks[list]
  const amount = formatBudget(lead)
  return {
    mode: look.modes[lead.cooperationNeedsType] ?? look.unknownMode,
    budget: amount && look.budget(amount),
    place: [lead.provinceName, lead.cityName, lead.areaName, look.showsAddress ? lead.hamletAddress : ''],
    thumb: toThumb(look.showsFirstFile ? lead.hamletAreaFileUrls?.[0] : findPreview(lead.hamletAreaFileUrls)),
  }
}
