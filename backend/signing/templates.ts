import { getCharterTemplate, getTextTemplate, getTextTemplateGroups, TemplateKind } from '@/api/textTemplate'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { writeCharter } from '../settings/charters.ts'

const amendment = '任何一方提出修改，经另一方同意后签署新版合约。'
const disputes = '因本合约发生的争议，双方协商解决；协商不成的，提交甲方所在地人民法院。'

/** The platform's templates for a contract's text, by kind and group, each with its clauses. */
const library: Record<TemplateKind, Record<string, Record<string, string[]>>> = {
  [TemplateKind.ORGANISATION]: {
    共建: {
      区域分会共建合约: ['下级组织在约定的地域内发展成员、开展活动。', '上级组织提供品牌、行业资源与本合约列明的工具。', '下级组织每季度通报一次目标进度。', amendment],
      专业工作组共建合约: ['下级组织围绕约定的专业方向开展研究。', '研究成果由双方共有，发布前须经上级组织审阅。', '工作经费由参与成员分担，每半年公开一次。', amendment],
      联合实验室共建合约: ['双方共同投入场地、设备与人员。', '对外服务的收入扣除成本后，按投入比例分配。', '知识产权归完成方所有，另一方可以免费使用。', amendment],
    },
    授权: {
      品牌授权运营合约: ['上级组织授权下级组织在约定范围内使用其名称与标识。', '下级组织不得转授权，对外签约自行承担责任。', '授权终止后三十日内，下级组织停止使用名称与标识。', amendment],
      活动承办合约: ['下级组织承办上级组织委托的会议、培训与展览。', '活动方案与预算提前十五日报上级组织确认。', '活动结束后十日内提交总结与决算。', amendment],
    },
  },
  [TemplateKind.INDUSTRY]: {
    入驻: {
      企业入驻服务合约: ['甲方为乙方提供产业空间、交易机会与结算服务。', '乙方保证其认证资料真实有效，变更后十日内更新。', '本合约有效期一年，期满无异议的顺延。', disputes],
    },
    运营: {
      产业联合运营合约: ['双方共同运营本产业，分别负责平台与内容。', '运营收入每季度结算一次。', '任何一方不得将产业成员的资料用于约定以外的用途。', disputes],
    },
  },
}

export function seedTextTemplates({ world }: Api): void {
  for (const kind of Object.values(TemplateKind)) {
    for (const [groupName, templates] of Object.entries(library[kind])) {
      const groupId = world.takeId()
      for (const [name, clauses] of Object.entries(templates)) {
        world.table('textTemplates').add({ kind, groupId, groupName, name, content: writeCharter(...clauses) })
      }
    }
  }
}

export function templateCalls(api: Api): void {
  const templates = api.world.table('textTemplates')

  api.answer(getTextTemplateGroups, { contractType: read.optional(read.oneOf(TemplateKind)) }, (_user, { contractType }) => {
    const fitting = templates.filter(({ kind }) => contractType === undefined || kind === contractType)
    const groups = new Map(fitting.map(({ groupId, groupName }) => [groupId, groupName]))
    return [...groups].map(([groupId, groupName]) => ({ groupId, groupName, respList: fitting.filter(template => template.groupId === groupId) }))
  })
  api.answer(getTextTemplate, { id: read.id }, (_user, { id }) => templates.get(id) ?? null)
  api.answer(getCharterTemplate, { id: read.id }, (_user, { id }) => api.world.table('charterTemplates').get(id) ?? null)
}
