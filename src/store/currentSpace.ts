import type { SpaceContent } from '@/api/space'
import { isSame } from '@/common/isSame'
import { pageStack, type OpenedPage } from '@/platform/navigation'
import { getRecord, setRecord } from '@/platform/storage'

/** The space that the user works in. It is stored, so that all pages share it; some fields may be missing. */
export const getCurrentSpace = (): Partial<SpaceContent> => getRecord('current-space-data')

/** What an opener knows of a space. Its ids may be texts. */
type SpaceFields = Partial<Record<keyof SpaceContent, unknown>>

/** Switches to a space for the page that opens next, or for an open `page`. The pages below get their own space back when the user returns to them. */
export function setCurrentSpace(space: SpaceFields, page?: OpenedPage): void {
  const left = getCurrentSpace()
  const homeIndex = pageStack.findIndex(({ path }) => path === 'pages/space-details/space-details')
  if (homeIndex >= 0 && !isSame(left.id, space.id)) {
    for (const below of pageStack.slice(homeIndex, page && pageStack.indexOf(page))) {
      below.beforeReturn ??= () => setRecord('current-space-data', left)
    }
  }
  setRecord('current-space-data', space as Partial<SpaceContent>)
}
