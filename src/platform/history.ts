/**
 * The browser's address and history follow the opened pages: there is one entry for each step that the user can go back,
 * so that the browser's back key does the same as the phone's. Each entry knows its place among them, from 0 on.
 */
import { handleBackKey, onStepsChange, openAddress, pageStack, shownCovers, topPage, writeLink } from './navigation'

const currentPlace = () => (history.state as { place?: number } | null)?.place ?? 0
/** Before the first page there is nothing to go back to, so a first page that handles the back key itself needs an entry more. */
const placeOfFirstPage = () => pageStack[0]?.handleBackKey ? 1 : 0
/** What lies over the visible page, such as a sheet, is a step back too. */
const lastPlace = () => placeOfFirstPage() + pageStack.length - 1 + shownCovers().length

async function moveBy(steps: number) {
  const arrived = new Promise(resolve => addEventListener('popstate', resolve, { once: true }))
  history.go(steps)
  await arrived
}

function writeEntry(place: number, method: 'pushState' | 'replaceState') {
  const { path, query } = pageStack[place - placeOfFirstPage()] ?? topPage()!
  history[method]({ place }, '', `#${writeLink(path, query)}`)
}

let isFollowing = false

/** `stepsBack` tells how far the user has just gone back by the browser's key. */
async function followPages(stepsBack = 0) {
  if (isFollowing || !pageStack.length) return
  isFollowing = true
  // What opens or closes together counts as one change.
  await Promise.resolve()
  // If something has stayed open, the entries that the user has just left are taken again: browsers skip new ones that no tap has made.
  let steps = Math.min(lastPlace() - currentPlace(), stepsBack)
  while (steps !== 0) {
    await moveBy(steps)
    // More may have been closed meanwhile.
    steps = Math.min(lastPlace() - currentPlace(), 0)
  }
  writeEntry(currentPlace(), 'replaceState')
  while (currentPlace() < lastPlace()) writeEntry(currentPlace() + 1, 'pushState')
  isFollowing = false
}

function handleMove() {
  // Only an address that the user has typed makes an entry without a place.
  if (history.state === null) return void openAddress()
  if (isFollowing) return
  const stepsBack = Math.max(0, lastPlace() - currentPlace())
  if (stepsBack) handleBackKey(stepsBack)
  void followPages(stepsBack)
}

export function startHistory(): void {
  history.replaceState({ place: 0 }, '')
  addEventListener('popstate', handleMove)
  onStepsChange(() => void followPages())
}
