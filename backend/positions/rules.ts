/*
 * Turns library rules into the app's form and keeps the list of what each tree has adopted. An
 * adoption stores just the ids and a time, so the text is looked up in the library on every read.
 */
import { ruleTypeName, type PostRule } from '@/api/contractModule'
import { formatTime } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { LibraryRule } from './records.ts'

/** A rule that nobody has adopted has no time. */
export const toPostRule = (rule: LibraryRule, time?: number): PostRule =>
  ({ ...rule, did: `did:wy:rule:${rule.id}`, ruleTypeCH: ruleTypeName(rule.ruleType), connectTime: time ? formatTime(time) : '' })

/** The rules that an organisation's tree has adopted, the newest first. */
export const ruleBaseOf = ({ world }: Api, rootId: number): PostRule[] => world.table('adoptedRules')
  .filter(adoption => adoption.rootId === rootId)
  .reverse()
  .map(({ ruleId, time }) => toPostRule(world.table('libraryRules').get(ruleId)!, time))

export const isAdopted = ({ world }: Api, rootId: number, ruleId: number): boolean =>
  !!world.table('adoptedRules').find(adoption => adoption.rootId === rootId && adoption.ruleId === ruleId)

/**
 * Adopting a rule again does nothing, and the first time stays. The rootId must be that of the
 * tree's top node, or ruleBaseOf will not find the row.
 */
export function adoptRule(api: Api, rootId: number, ruleId: number): void {
  if (!isAdopted(api, rootId, ruleId)) api.world.table('adoptedRules').add({ rootId, ruleId, time: Date.now() })
}
