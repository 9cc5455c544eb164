import type { InfoItem } from '@/api/spaceInfo'
import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables {
    bulletins: Bulletin
    organisationInfos: OrganisationInfo
    enterpriseInfos: EnterpriseInfo
  }
}

export interface Bulletin extends Row {
  spaceId: number
  title: string
  sort: number
  content: string
  /** The first entry is the publication. */
  edits: { userId: number, time: number }[]
}

/** Its id is the space's. Without an operating enterprise it keeps the name that the governors chose for that. */
export interface OrganisationInfo extends Row { entId?: number, entName?: string, items: InfoItem[] }

/** Its id is the space's. The introduction stands in the space's own record, since its card shows it too. */
export interface EnterpriseInfo extends Row { address: string, album: string[], honours: string[] }
