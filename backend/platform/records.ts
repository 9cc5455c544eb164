import type { AgreementDetail, AgreementTag } from '@/api/agreement'
import type { Feedback } from '@/api/feedback'
import type { Industry, Video } from '@/api/system'
import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables {
    authCodes: AuthCode
    agreements: AgreementText
    consents: Consent
    releases: Release
    feedback: FeedbackRow
    industries: Industry
    videos: Video
    qrContents: QrContent
  }
}

/** The web console shows it, and whoever scans it signs the console in. */
export interface AuthCode extends Row { code: string, time: number, userId?: number }

/** One version of an agreement. Older versions stay, since people have agreed to them. */
export interface AgreementText extends Row, AgreementDetail { agreementId: number, version: string, tag: AgreementTag }

export interface Consent extends Row { userId: number, textId: number, time: number }

export interface FeedbackRow extends Row, Feedback { userId: number, time: number }

/** A version of the app that the operator has published. */
export interface Release extends Row { versionNo: string, type: number, description: string }

/** The app knows the record by its random `token`, so that nobody finds join codes by counting. */
export interface QrContent extends Row { token: string, qrContent: string }
