import { countVideoView, findVideos, getHomeIndustries, getIndustries, getSystemConfig, removeCid, reportCid } from '@/api/system'
import { pageOf, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'

export function platformCalls(api: Api): void {
  const industries = api.world.table('industries')
  const videos = api.world.table('videos')

  api.answerAnyone(getSystemConfig, {}, () => ({ webrtc: {}, registration: { mode: ['phone'] } }))

  api.answer(getIndustries, {}, () => industries.all())
  api.answer(getHomeIndustries, {}, () => industries.all())

  api.answer(findVideos, read.paging, (_user, paging) => pageOf(videos.all(), paging))
  api.answer(countVideoView, { id: read.id }, (_user, { id }) => {
    const video = videos.get(id)
    if (!video) throw new Refusal('视频不存在')
    video.viewNum++
  })

  // No push service is reached from here, so a device's id is not kept. The app takes it back after its login has ended.
  api.answer(reportCid, {}, () => {})
  api.answerAnyone(removeCid, {}, () => {})
}
