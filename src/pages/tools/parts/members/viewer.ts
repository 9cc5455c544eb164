import { SpaceType, type SpaceContent } from '@/api/space'
import { isSame } from '@/common/isSame'
import { getCurrentSpace, getWorkUnit } from '@/store/currentSpace'

/** Where the user manages members. In a project `opeId`, `opeName` and `roleKey` are those of the selected work unit. */
export type Viewer = SpaceContent

/** Nothing if the current space is of another kind, as when the page was opened by its address. */
export function findViewer(spaceType: SpaceType): Viewer | undefined {
  const space = getCurrentSpace() as SpaceContent
  if (!space.id || !isSame(space.spaceType, spaceType)) return

  const unit = getWorkUnit()
  return unit.id ? { ...space, spaceType, opeId: unit.id, opeName: unit.customProName, roleKey: unit.roleKey } : { ...space, spaceType }
}
