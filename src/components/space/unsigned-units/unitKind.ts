import type { ContractBaseInfo, ContractInfo } from '@/api/contract'

/** A lower organisation or a work unit that hasn't signed yet, with the requests that act on it. */
export interface UnsignedUnit {
  opeId: number
  name: string
  createTime: string
  findContract: () => Promise<ContractBaseInfo | null>
  startContract: () => Promise<ContractInfo | null>
  rename: (name: string) => Promise<void>
  remove: () => Promise<void>
}

/** The differences between the page for lower organisations and the page for work units. */
export interface UnitKind {
  title: string
  noun: string
  picture: string
  createLink: string
  startQuestion: { title: string, note: string }
  signingTitle: string
  renameText: string
  removeText: string
  name: { placeholder: string, maxlength: number, pattern: RegExp, error: string }
  /** Those below the current organisation or work unit. There are none without one. */
  load: () => Promise<UnsignedUnit[]>
}
