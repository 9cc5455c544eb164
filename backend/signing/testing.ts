import { checkSecurityPassword } from '@/api/account'
import { getContract } from '@/api/contract'
import { findModule, type ModuleType } from '@/api/contractModule'
import { answerConfirmation, getSigningVote } from '@/api/contractSigning'
import { demoPassword } from '../demo/users.ts'
import type { Caller } from '../testing.ts'

/** What the tests of contracts do again and again, through the same calls as the app. */

export async function findModulePlace(caller: Caller, contractId: number, type: ModuleType) {
  return { contractId, moduleId: findModule(await caller(getContract, { id: contractId }), type)!.id }
}

/** Approves the running confirmation as a representative: with the legal name if one is given, else with the security password. */
export async function approve(caller: Caller, contractId: number, legalName?: string): Promise<void> {
  const vote = await caller(getSigningVote, { id: contractId })
  if (!legalName) await caller(checkSecurityPassword, { password: demoPassword })
  await caller(answerConfirmation, { confirmPartyId: vote!.confirmMeInfo!.id, sts: 'APPROVED', notes: legalName })
}
