import { enums } from '@/common/enums'
import type { Api } from '../core/api.ts'
import type { Demo } from '../core/area.ts'
import { postMessage } from '../chats/groups.ts'
import { openTalk } from '../chats/talks.ts'
import { happened } from '../core/happened.ts'
import { applyToLead } from './leads.ts'

const [gu, chen] = [1, 5] as const
const { CONSULTING } = enums.IM_SENCE
const minute = 60_000

/** What the demo people have published, and who has asked about it. */
export function seedIndustry(api: Api, demo: Demo) {
  const { world } = api
  const industryId = demo.platform.industries.energy.id

  /** They speak in turns, the asker first. */
  function talk(minutesAgo: number, askerId: number, question: Omit<Parameters<typeof openTalk>[2], 'recvId'>, ...sentences: string[]) {
    happened(minutesAgo / 60, () => {
      const { groupId } = openTalk(api, askerId, { ...question, recvId: gu })
      for (const [i, content] of sentences.entries()) {
        const sendTime = Date.now() + 10 * i * minute
        postMessage(api, { content, sendId: i % 2 ? gu : askerId, groupId, sendTime })
      }
    })
  }

  const lead = world.table('projectLeads').add({ projectName: '冷链园区储能改造', projectStatus: enums.PROJECT_STATUS.PUBLISHED, createBy: gu, industryId })
  talk(60, chen, { name: '冷链园区项目咨询-陈思雨', bizType: CONSULTING, bizId: lead.id }, '你好，我对这个项目有兴趣，希望进一步沟通，如方便能否聊聊？')
  const application = happened(1, () => applyToLead(api, chen, lead))

  return { lead, application }
}
