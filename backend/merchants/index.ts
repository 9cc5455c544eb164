/*
 * Joins the call handlers for merchants, businesses and real names with the provider and the
 * verifier into one list.
 */
import type { Area } from '../core/area.ts'
import { businessCalls } from './businessCalls.ts'
import { merchantCalls } from './merchantCalls.ts'
import { merchantProvider } from './provider.ts'
import { realNameCalls } from './realNameCalls.ts'
import { realNameVerifier } from './realNameVerifier.ts'
import { referenceCalls } from './referenceCalls.ts'

export const merchants: Area = [merchantCalls, businessCalls, referenceCalls, merchantProvider, realNameCalls, realNameVerifier]
