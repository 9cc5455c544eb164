import type { IncomeRatio, PositionType } from '@/api/postRule'
import type { Row } from '../core/world.ts'

declare module '../core/world.ts' {
  interface Tables {
    libraryRules: LibraryRule
    adoptedRules: Adoption
    incomeRatios: IncomeRatio
  }
}

/** A rule that the platform offers to every organisation. */
export interface LibraryRule extends Row { ruleTitle: string, ruleType: number, ruleContent: string, postType: PositionType }

/** The organisations of one tree share their rules, since all their position contracts choose from the root's. */
export interface Adoption extends Row { rootId: number, ruleId: number, time: number }
