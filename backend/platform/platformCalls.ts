import type { Agreement } from '@/api/system'
import { pageOf, Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'

export function platformCalls(api: Api): void {
  const { world } = api
  const agreements = world.table('agreements')
  const consents = world.table('consents')
  const industries = world.table('industries')
  const videos = world.table('videos')

  api.open('POST', '/zanth-system/app/agreement/list', ({ body: { tag }, request }) => {
    const userId = api.sessions.find(request.headers.accesstoken)?.userId
    const isAgreed = ({ agreementId, version }: Agreement) =>
      !!consents.find(consent => consent.userId === userId && consent.agreementId === agreementId && consent.version === version)
    return agreements.filter(({ tags }) => !tag || tags.includes(tag))
      .map(({ tags: _, contents: _c, usageScenarios: _u, ...agreement }) => ({ ...agreement, isLastVersion: !!userId && !isAgreed(agreement) }))
  })
  api.open('GET', '/zanth-system/app/agreement/:id', ({ params }) => {
    const agreement = agreements.get(params.id)
    if (!agreement) throw new Refusal('协议不存在')
    return agreement
  })
  api.post('/zanth-system/app/agreement/agreeAgreement', ({ user, body }) => {
    for (const { agreementId, version } of body as Agreement[]) consents.add({ userId: user.id, agreementId: Number(agreementId), version })
    return true
  })

  api.get('/im/system/config', () => ({ webrtc: {}, registration: { mode: ['phone'] } }))
  api.post('/zanth-system/app/version/lastVersion', () => ({ isUpdate: false, type: 0, url: '', description: '' }))

  api.post('/zanth-system/app/industry/home', () => industries.all())

  api.post('/zanth-system/app/contentVideo/findPage', ({ body, request }) => {
    const { data, totalCount } = pageOf(videos.all(), body)
    const address = (path: string) => new URL(path, `${request.protocol}://${request.headers.host}`).href
    return { data: data.map(video => ({ ...video, videoUrl: address(video.videoUrl), coverImg: address(video.coverImg) })), totalCount }
  })
  api.post('/zanth-system/app/contentVideo/updateViewNum', ({ body }) => {
    const video = videos.get(body.id)
    if (video) video.viewNum++
  })

  /* There is no push service here, and nobody calls */

  api.post('/im/user/reportCid', () => {})
  api.delete('/im/user/removeCid', () => {})
  api.get('/im/webrtc/group/info', () => ({ isChating: false, userInfos: [] }))
  api.get('/im/webrtc/private/info', () => ({ isChating: false }))
}
