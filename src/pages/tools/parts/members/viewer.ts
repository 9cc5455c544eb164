import { SpaceType, type SpaceContent } from '@/api/space'
import { isSame } from '@/common/isSame'
import { getCurrentSpace, getWorkUnit } from '@/store/currentSpace'

/** Where the user manages members. In a project `opeId`, `opeName` and `roleKey` are those of the selected work unit. */
export type Viewer = SpaceContent

/** There is none when a page was opened by its address while no space of its kind is current. */
export function findViewer(spaceType: SpaceType): Viewer | undefined {
  const space = getCurrentSpace() as SpaceContent
  if (!space.id || !isSame(space.spaceType, spaceType)) return

  const unit = getWorkUnit()
  return { ...space, spaceType, ...unit.id ? { opeId: unit.id, opeName: unit.customProName, roleKey: unit.roleKey } : {} }
}
