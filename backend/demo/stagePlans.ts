/*
 * Holds the wording of the demo contracts' stages and writes them into a contract. planStage looks
 * a stage up by name, adds it with its standard of acceptance and then adds its tasks; between and
 * planned turn day offsets into times of day and are used by tasks.ts too. Since the days count
 * from today, the demo looks equally current whenever it is seeded.
 */
import type { Span } from '@/api/stage'
import { TaskLevel, type TaskContent } from '@/api/task'
import { DAY, formatDate } from '@/common/date'
import type { Contract } from '../contracts/records.ts'
import type { Api } from '../core/api.ts'
import { addStage } from '../tasks/stages.ts'
import { addContractTask } from '../tasks/tasks.ts'

const { URGENT, HIGH, NORMAL } = TaskLevel

/** Days are counted from today. */
export const between = (firstDay: number, lastDay: number): Required<Span> =>
  ({ startTime: `${formatDate(Date.now() + firstDay * DAY)} 09:00`, endTime: `${formatDate(Date.now() + lastDay * DAY)} 18:00` })

/**
 * The order of the parameters is also the order of the entries in plans, which are spread into
 * this call. With -9 and -4 a task runs from 09:00 nine days ago to 18:00 four days ago.
 */
export const planned = (taskName: string, taskLevel: TaskLevel, firstDay: number, lastDay: number, description: string): TaskContent =>
  ({ taskName, taskLevel, description, ...between(firstDay, lastDay) })

/** What the demo contracts say about their stages, by the stage's name. */
const plans: Record<string, { checkStandard: string, tasks: Parameters<typeof planned>[] }> = {
  排产与出厂检验: {
    checkStandard: '4 套电池舱全部通过出厂试验，并提供试验报告。',
    tasks: [['电池舱出厂试验', HIGH, -9, -4, '逐舱完成绝缘、容量与保护功能试验。']],
  },
  到货与安装: {
    checkStandard: '电池舱就位、接线完成，绝缘测试合格。',
    tasks: [
      ['首批电芯到货检验', URGENT, -2, 2, '核对数量与批次，按 5% 抽检电压和内阻，留存检验记录。'],
      ['电池舱吊装与接线', HIGH, -1, 24, '完成 4 套电池舱的吊装就位，以及直流侧与通信线缆的连接。'],
    ],
  },
  并网调试: {
    checkStandard: '连续 72 小时试运行无故障。',
    tasks: [['充放电联调', NORMAL, 31, 50, '配合能量管理系统完成满功率充放电测试。']],
  },
  电缆沟与道路: {
    checkStandard: '电缆沟与站内道路按图完工。',
    tasks: [['站内道路硬化', HIGH, -19, -5, '完成站内环形道路的混凝土浇筑与养护。']],
  },
  部署与联调: {
    checkStandard: '系统上线，各子系统的数据接入完整。',
    tasks: [['部署能量管理系统', HIGH, -10, 10, '在站控层服务器上完成部署。'], ['运行人员培训', NORMAL, 11, 25, '为值班人员安排两次现场培训。']],
  },
  发展会员: {
    checkStandard: '会员企业达到 30 家。',
    tasks: [['举办会员招募推介会', NORMAL, -20, 20, '面向上海的储能企业举办两场推介会。']],
  },
  标准立项: {
    checkStandard: '立项申请获联盟批准。',
    tasks: [['提交立项建议书', HIGH, 7, 25, '说明标准的范围、必要性与主要技术内容。'], ['征集参编单位', NORMAL, 15, 40, '至少五家检测机构与设备厂商参编。']],
  },
}

/** Writes a stage of a demo contract, with its tasks, before the contract is signed. */
export function planStage(api: Api, contract: Contract, stageName: string, firstDay: number, lastDay: number): void {
  // The name must match a key exactly. A name that is not in the table still gives a stage, but
  // without a standard and without tasks.
  const plan = plans[stageName]
  const stage = addStage(api, contract, { stageName, checkStandard: plan?.checkStandard, ...between(firstDay, lastDay) })
  // The days of a task come from the table and not from the stage's span, so both need changing
  // together. Their order matters as well: tasks.ts picks tasks out by position.
  for (const task of plan?.tasks ?? []) addContractTask(api, stage, planned(...task))
}
