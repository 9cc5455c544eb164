import { agreeAgreement, AgreementTag, getAgreement, getAgreements } from '@/api/agreement'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import { read, readInput } from '../core/read.ts'
import { currentAgreements, hasAgreed, publishNextVersion, recordConsent } from './agreements.ts'
import type { AgreementText } from './records.ts'

export function agreementCalls(api: Api): void {
  const texts = api.world.table('agreements')

  function mustExist(text: AgreementText | undefined) {
    if (!text) throw new Refusal('协议不存在')
    return text
  }

  api.answerAnyone(getAgreements, { tag: read.optional(read.oneOf(AgreementTag)) }, (user, { tag }, request) => {
    // A token that a refresh has just replaced is refused, so that the app asks again. A stranger's list would lack the user's marks.
    if (!user && !tag && request.headers.accesstoken) api.identify(request)
    return currentAgreements(api).filter(text => !tag || text.tag === tag).map((text) => {
      const { id, agreementId, version, name } = text
      return { id, agreementId, version, name, isLastVersion: !!user && !hasAgreed(api, user.id, text) }
    })
  })

  api.answerAnyone(getAgreement, { id: read.id }, (_user, { id }) => {
    const { name, usageScenarios, contents } = mustExist(texts.get(id))
    return { name, usageScenarios, contents }
  })

  api.answer(agreeAgreement, read.list(read.object({ agreementId: read.id, version: read.words(20) })), (user, consents) => {
    const agreed = consents.map(({ agreementId, version }) => mustExist(texts.find(text => text.agreementId === agreementId && text.version === version)))
    for (const text of agreed) recordConsent(api, user.id, text)
    return true
  })

  api.standIns.add('平台协议', () => currentAgreements(api).map(text => ({
    id: text.id,
    title: `《${text.name}》 ${text.version}`,
    buttons: [{
      label: '发布新版本',
      fields: { changes: { label: '更新说明', value: '调整了部分条款的表述。' } },
      press: ({ changes }) => publishNextVersion(api, text, readInput(read.words(2000), changes)),
    }],
  })))
}
