/** A list scrolls itself if its container gives it a height; otherwise the page around it scrolls. These measurements work in both cases. */

/** How much of the list is still hidden below. */
export const measureHidden = (list: HTMLElement): number =>
  list.scrollHeight - list.scrollTop - list.clientHeight + Math.max(0, list.getBoundingClientRect().bottom - innerHeight)

export function isPageScrolled(list: HTMLElement): boolean {
  for (let box = list.parentElement; box; box = box.parentElement) {
    if (box.scrollTop > 0) return true
  }
  return false
}

const paddingBelow = (box: Element) => Number.parseFloat(getComputedStyle(box).paddingBottom)

/** The height that would stay blank below an empty list without a height of its own. */
export function measureBlank(list: HTMLElement): number {
  const page = list.closest('.page')
  const hasHeight = list.clientHeight > paddingBelow(list) + Number.parseFloat(getComputedStyle(list).paddingTop)
  if (!page || !list.clientWidth || hasHeight) return 0
  let blank = page.getBoundingClientRect().bottom - list.getBoundingClientRect().top - page.scrollTop
  for (let box = list.parentElement!; box !== page; box = box.parentElement!) blank -= paddingBelow(box)
  return Math.max(0, blank)
}
