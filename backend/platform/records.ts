import type { Agreement, Industry, Video } from '@/api/system'
import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables {
    authCodes: AuthCode
    agreements: AgreementRow
    consents: Consent
    industries: Industry
    videos: Video
  }
}

/** Shown by the web console; whoever scans it signs the console in. */
export interface AuthCode extends Row { code: string, time: number, userId?: number }

export interface AgreementRow extends Agreement { tags: string[], usageScenarios: string, contents: string }

export interface Consent extends Row { userId: number, agreementId: number, version: string }
