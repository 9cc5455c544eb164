/*
 * Holds what sharing needs to know about three kinds of record: a fixed table with path, colours
 * and complaint codes, and a function that turns a record into QR content and card texts. Both go
 * by the same `kind` value, so a new kind needs an entry in the table, a member in the union and a
 * case in the switch.
 */
import { ComplaintScene, ComplaintTarget } from '@/api/complaint'
import { QrType } from '@/api/qrCode'
import type { Id } from '@/common/call'

/**
 * `as const` keeps the literal types, without which `kind` could not tell the members of
 * `ShareSubject` apart.
 */
export const ShareKind = { LEAD: '0', ENTITY: '1', OPPORTUNITY: '2' } as const

const complaintOf = (matter: keyof typeof ComplaintScene) => ({ scene: ComplaintScene[matter], targetType: ComplaintTarget[matter] })

export interface SharedLead {
  id: Id
  projectName: string
  hamletBusinessDesc: string
  createUserName: string
  createUserHeaderImg: string
  createTime: string
}

export interface SharedEntity {
  id: Id
  status: number
  spaceId: Id
  industryId?: Id
  name: string
  introduce?: string
  coverfile?: string
  provinceName?: string
  cityName?: string
  districtName?: string
  tags?: string[] | null
}

export interface SharedOpportunity {
  id: Id
  inviteName: string
  entName?: string
  economicName?: string
  provinceName?: string
  coverUrl?: string
  labels?: string[] | null
}

/**
 * Checking `kind` also settles the type of `record`. Only a lead can bring its own summary.
 */
export type ShareSubject
  = { kind: typeof ShareKind.LEAD, record: SharedLead, summary?: string }
    | { kind: typeof ShareKind.ENTITY, record: SharedEntity }
    | { kind: typeof ShareKind.OPPORTUNITY, record: SharedOpportunity }

/** What differs between the kinds, besides the poster's card. */
export const shareKinds = {
  [ShareKind.LEAD]: { path: 'lq-pro', outer: '#8f7bff', inner: '#eae6ff', complaint: complaintOf('LEAD') },
  [ShareKind.ENTITY]: { path: 'economy', outer: '#8dcc56', inner: '#d7ecb1', complaint: complaintOf('ECONOMY') },
  [ShareKind.OPPORTUNITY]: { path: 'opportunities-details', outer: '#e8ba80', inner: '#ffe9c9', complaint: complaintOf('OPPORTUNITY') },
}

/**
 * A missing value stays in the query as an empty parameter: id 7, status 0 and no industryId give
 * `id=7&status=0&industryId=`. The zero survives because `??` replaces only null and undefined.
 */
const toQuery = (values: Record<string, Id | undefined>) => String(new URLSearchParams(Object.entries(values).map(([name, value]) => [name, String(value ?? '')])))

/** What the subject's QR code stands for, and the texts and the picture of its WeChat card. */
export function describeSubject(subject: ShareSubject): { qrContent: string, title: string, summary?: string, imageUrl?: string } {
  // There is no default case, so under strict null checks the compiler reports a kind that was
  // left out.
  switch (subject.kind) {
    case ShareKind.LEAD: {
      const { id, projectName, hamletBusinessDesc } = subject.record
      // A summary passed along wins over the record's description, even if it is an empty string.
      return { qrContent: toQuery({ type: QrType.PROJECT_LEAD, id }), title: projectName, summary: subject.summary ?? hamletBusinessDesc }
    }
    case ShareKind.ENTITY: {
      const { id, status, spaceId, industryId, name, introduce, coverfile } = subject.record
      return { qrContent: toQuery({ type: QrType.ECONOMY_ENTITY, id, status, spaceId, industryId }), title: name, summary: introduce, imageUrl: coverfile }
    }
    case ShareKind.OPPORTUNITY: {
      const { id, inviteName, entName, coverUrl } = subject.record
      return { qrContent: toQuery({ type: QrType.OPPORTUNITY, id }), title: inviteName, summary: entName, imageUrl: coverUrl }
    }
  }
}
