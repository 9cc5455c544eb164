import type { OrgTarget } from '@/api/contractModule'
import { tellFailure } from '@/common/failures'
import { isSame } from '@/common/isSame'
import { PUT_OFF } from '@/common/settleEdit'
import { showActionSheet } from '@/platform/feedback'
import { TOLD_TOO_LATE } from '@/store/contractSaves'
import { contractStore } from '@/store/contractStore'
import { changeOrgItem, readTargets } from './changeOrgItem'
import { findTarget, type ChosenTarget } from './findTarget'

/** The targets with the chosen one under its new name, or nothing if another party has renamed or removed it. */
export function withName(targets: OrgTarget[], chosen: ChosenTarget, targetName: string): OrgTarget[] | undefined {
  const place = findTarget(targets, chosen)
  return place < 0 ? undefined : targets.with(place, { ...targets[place]!, targetName })
}

/** Asks whether a name whose target is gone becomes a target of its own. */
async function isWantedAnew(targetName: string): Promise<boolean> {
  if (!targetName) return false
  const choice = await showActionSheet(['存为新目标', '不保存'], `该目标已变更，您填写的「${targetName}」尚未保存`)
  if (choice < 0) throw PUT_OFF
  return choice === 0
}

/**
 * Saves a target's new name. If the target is gone, the name is neither lost nor put into the contract unasked.
 * With `isWanted` the user has already asked for a target of its own, and saving that has failed.
 */
export async function renameTarget(chosen: ChosenTarget, targetName: string, isWanted = false): Promise<void> {
  const { openId } = contractStore
  const isStillOpen = () => isSame(contractStore.openId, openId) && !contractStore.isDisabled
  try {
    await changeOrgItem(async (targets, readAgain) => {
      const renamed = withName(targets, chosen, targetName)
      if (renamed) return renamed
      const isAdded = isWanted || await isWantedAnew(targetName)
      const newest = await readAgain()
      return isAdded ? [...newest, { targetName, timeLimitType: 'UNLIMITED' }] : newest
    })
  }
  catch (reason) {
    const stored = readTargets(contractStore.contentOf('ORG_TARGET')?.orgTargetRespList)
    if (reason === PUT_OFF || reason === TOLD_TOO_LATE || !isStillOpen() || findTarget(stored, chosen) >= 0) throw reason
    // The field has gone with its target, so he can't try again there.
    tellFailure(reason)
    if (!await isWantedAnew(targetName)) return
    if (!isStillOpen()) throw reason
    await renameTarget(chosen, targetName, true)
  }
}
