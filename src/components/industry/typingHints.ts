import { addressRules, nameRules } from '@/api/projectRules'
import type { Rule } from '@/common/rules'
import { hintFault } from '@/utils/hintFault'

/** A hint while typing is the rule's message without the name of the field. */
const shorten = (rule: Rule): Rule => text => (rule(text) || '').replace(/^项目(名称|地址)需?/, '')

export const hintProjectName = (name: string) => hintFault(name, ...nameRules.map(shorten))
export const hintProjectAddress = (address: string) => hintFault(address, ...addressRules.map(shorten))
