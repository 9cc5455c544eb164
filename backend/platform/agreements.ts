import type { Api } from '../core/api.ts'
import { html } from '../core/html.ts'
import type { AgreementText } from './records.ts'

/** The newest text of each agreement, in the order in which the agreements were first published. */
export function currentAgreements({ world }: Api): AgreementText[] {
  const byAgreement = new Map(world.table('agreements').all().map(text => [text.agreementId, text]))
  return [...byAgreement.values()]
}

export const hasAgreed = ({ world }: Api, userId: number, text: AgreementText): boolean =>
  !!world.table('consents').find(consent => consent.userId === userId && consent.textId === text.id)

export function recordConsent(api: Api, userId: number, text: AgreementText): void {
  if (!hasAgreed(api, userId, text)) api.world.table('consents').add({ userId, textId: text.id, time: Date.now() })
}

export function publishNextVersion({ world }: Api, { id: _id, ...current }: AgreementText, changes: string): AgreementText {
  const version = `${Number.parseInt(current.version) + 1}.0`
  const contents = current.contents + html`<h3>${version} 版更新说明</h3><p>${changes}</p>`.text
  return world.table('agreements').add({ ...current, version, contents })
}
