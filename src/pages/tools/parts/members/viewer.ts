import { SpaceType, type SpaceContent } from '@/api/space'
import { isSame } from '@/common/isSame'
import { getRecord } from '@/platform/storage'
import { getCurrentSpace } from '@/store/currentSpace'

/** Where the user manages members. In a project `opeId`, `opeName` and `roleKey` are those of the selected work unit. */
export type Viewer = SpaceContent

/** There is none when a page was opened by its address while no space of its kind is current. */
export function findViewer(spaceType: SpaceType): Viewer | undefined {
  const current = getCurrentSpace()
  const details = getRecord('current-space-details-data')
  const space = (isSame(details.id, current.id) ? { ...current, ...details } : current) as SpaceContent
  if (!space.id || !isSame(space.spaceType, spaceType)) return

  const unit = getRecord('current-pro-unit')
  const hasUnit = spaceType === SpaceType.PROJECT && unit.id && isSame(unit.spaceId, space.id)
  return { ...space, spaceType, ...hasUnit ? { opeId: unit.id!, opeName: unit.customProName, roleKey: unit.roleKey } : {} }
}
