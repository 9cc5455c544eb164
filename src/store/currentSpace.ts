/** Where the user works: a space, and in a project one of its work units. Both are stored, so that all pages share them and a reload finds them again. */
import { getSpaceContent, getWorkUnits, SpaceType, type SpaceContent, type WorkUnit } from '@/api/space'
import type { Id } from '@/common/call'
import { isSame } from '@/common/isSame'
import { goBackTo, pageStack, whileHere, type OpenedPage } from '@/platform/navigation'
import { getRecord, keepPerTab, setRecord } from '@/platform/storage'

declare module '@/platform/storage' {
  interface StoredRecords {
    'current-space-data': SpaceContent
    'current-pro-unit': WorkUnit
  }
}
keepPerTab('current-space-data', 'current-pro-unit')

/** Some fields may be missing. */
export const getCurrentSpace = (): Partial<SpaceContent> => getRecord('current-space-data')
export const isCurrentSpace = (id?: Id): boolean => isSame(getCurrentSpace().id, id)

/** What an opener knows of a space. Its ids may be texts. */
type SpaceFields = Partial<Record<keyof SpaceContent, unknown>>

/** Switches to a space for the page that opens next, or for an open `page`. The pages below get their own space back when the user returns to them. */
export function setCurrentSpace(space: SpaceFields, page?: OpenedPage): void {
  const left = getCurrentSpace()
  if (!isSame(left.id, space.id)) {
    const pagesBelow = page ? pageStack.slice(0, pageStack.indexOf(page)) : pageStack
    for (const below of pagesBelow) {
      below.beforeReturn ??= () => setRecord('current-space-data', left)
    }
  }
  setRecord('current-space-data', space as Partial<SpaceContent>)
}

/** Back to the current space's home. Returns false if that isn't open. */
export function returnToSpaceHome(): boolean {
  const home = pageStack.findLast(({ path }) => path === 'pages/space-details/space-details')
  // A home that gets its own space back is that of another one.
  return !!home && !home.beforeReturn && goBackTo(home.path)
}

/** The pages that a page opens work in the current space. So one that was opened by its address makes the space that its link names the current one. */
export async function enterNamedSpace(spaceId: Id, page: OpenedPage): Promise<void> {
  // A record that comes from another page may lack fields.
  if (!isCurrentSpace(spaceId) || !getCurrentSpace().roleKey) setCurrentSpace(await whileHere(getSpaceContent({ spaceId })), page)
}

/** Keeps a space's record that was loaded anew, unless the user has moved to another space meanwhile. */
export function renewCurrentSpace(space: SpaceContent): void {
  if (isCurrentSpace(space.id)) setRecord('current-space-data', space)
}

/** The work unit that was chosen in the current project. */
export function getWorkUnit(): Partial<WorkUnit> {
  const unit = getRecord('current-pro-unit')
  return isCurrentSpace(unit.spaceId) ? unit : {}
}
export const setWorkUnit = (unit?: WorkUnit): void => setRecord('current-pro-unit', unit ?? {})

/** The chosen one of these work units, else the first. */
export function pickWorkUnit(units: WorkUnit[]): WorkUnit | undefined {
  const { id } = getWorkUnit()
  return units.find(unit => isSame(unit.id, id)) ?? units[0]
}

/** The work unit for a page that may have been opened by its address, before the user has chosen one. It is empty for whoever has joined none. */
export async function findWorkUnit(): Promise<Partial<WorkUnit>> {
  const { id: spaceId, spaceType } = getCurrentSpace()
  const chosen = getWorkUnit()
  if (chosen.id || !spaceId || !isSame(spaceType, SpaceType.PROJECT)) return chosen
  return pickWorkUnit(await getWorkUnits({ spaceId }) ?? []) ?? {}
}
