/**
 * The browser's address and history follow the opened pages: there is one entry for each step that the user can go back,
 * so that the browser's back key does the same as the phone's. Each entry knows its place in the history.
 */
import { handleBackKey, onStepsChange, openAddress, pageStack, shownCovers, topPage, writeLink } from './navigation'

/** The place of the first opened page. The entries before it are left from before a reload or a typed address, and their pages are gone. */
let firstPlace = 0
const currentPlace = () => (history.state as { place?: number } | null)?.place ?? firstPlace
/** Before the first page there is nothing to go back to, so a first page that handles the back key itself needs an entry more. */
const placeOfFirstPage = () => firstPlace + (pageStack[0]?.handleBackKey ? 1 : 0)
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

/** Opens the page that an entry names, in place of all others. */
async function openEntry(place: number) {
  const [before, placeBefore] = [topPage(), firstPlace]
  firstPlace = place
  await openAddress()
  // There is no such page.
  if (topPage() === before) firstPlace = placeBefore
}

function handleMove() {
  // Only an address that the user has typed makes an entry without a place.
  if (history.state === null) return void openEntry(lastPlace() + 1)
  if (isFollowing) return
  if (currentPlace() < firstPlace) {
    const page = topPage()
    if (!page || location.hash !== `#${writeLink(page.path, page.query)}`) return void openEntry(currentPlace())
    // A sheet was open over the page when it was reloaded.
    firstPlace = currentPlace()
    return history.back()
  }
  const stepsBack = Math.max(0, lastPlace() - currentPlace())
  if (stepsBack) handleBackKey(stepsBack)
  void followPages(stepsBack)
}

export function startHistory(): void {
  firstPlace = currentPlace()
  history.replaceState({ place: firstPlace }, '')
  addEventListener('popstate', handleMove)
  onStepsChange(() => void followPages())
}
