import { rmSync } from 'node:fs'
import type { Page } from '@playwright/test'
import type { WatchedPhone } from './watchedPhone'

/** What is wrong with the visible page, in words. */
export const findFaults = (phone: Page, isFailure: boolean): Promise<string[]> => phone.locator('.page').last().evaluate((page: HTMLElement, isFailure) => {
  const shown = (selector: string) => [...page.querySelectorAll<HTMLElement>(selector)].filter(element => element.checkVisibility())
  const hasOwnText = (element: Element) => [...element.childNodes].some(node => node instanceof Text && node.data.trim())
  const faults: string[] = []

  const content = shown('*').filter(element => hasOwnText(element) || element.matches('img, video, canvas, iframe, input, textarea'))
  if (content.every(element => element.closest('header.fixed'))) faults.push('The screen is empty.')
  if (shown('.van-skeleton').length) faults.push('A skeleton is still shown.')
  if (!isFailure && shown('[data-failed]').length) faults.push('A failure state is shown.')

  const junk = page.innerText.match(/.{0,12}(\bundefined\b|\bnull\b|\bNaN\b|\[object |Invalid Date).{0,12}/)
  if (junk) faults.push(`A missing value is shown: ${junk[0]}`)

  for (const picture of shown('img') as HTMLImageElement[]) {
    if (picture.complete && !picture.naturalWidth) faults.push(`A picture is broken: ${picture.outerHTML.slice(0, 200)}`)
  }
  const hasName = (control: HTMLElement) => control.textContent.trim()
    || control.matches('[aria-label], [aria-labelledby], [title], [placeholder], :has([aria-label], img[alt]:not([alt=""]))')
    || (control as HTMLInputElement).labels?.length
  for (const control of shown('button, a[href], input, textarea, [role=slider], [role=switch], [role=checkbox], [role=radio]')) {
    if (!hasName(control) && !control.closest('[aria-hidden=true], [inert]')) faults.push(`A control has no name: ${control.outerHTML.slice(0, 200)}`)
  }
  // An iPhone zooms in on a field with smaller letters. Their size follows the phone's width, so they are measured as on the narrowest.
  const { style } = document.documentElement
  style.setProperty('--spacing', `${320 / 750}px`)
  for (const field of document.querySelectorAll('input, textarea, [contenteditable]')) {
    const size = parseFloat(getComputedStyle(field).fontSize)
    if (size < 16) faults.push(`The letters of a field have only ${size} px: ${field.outerHTML.slice(0, 200)}`)
  }
  style.removeProperty('--spacing')

  // These boxes scroll only up and down, so whatever is wider than one of them is cut off.
  for (const box of [page, ...shown('.overflow-y-auto, .van-pull-refresh')]) {
    if (box.scrollWidth > box.clientWidth + 1) faults.push(`Content is ${box.scrollWidth - box.clientWidth} px too wide for "${box.className}".`)
  }
  return faults
}, isFailure)

const longestPicture = 4000

/** Leaves `NAME.png` with the screen and, of a page that scrolls, `NAME.long.png` with its whole length. */
export async function takePictures(phone: WatchedPhone, name: string): Promise<void> {
  const { page } = phone
  await page.screenshot({ path: `${name}.png`, animations: 'disabled' })
  rmSync(`${name}.long.png`, { force: true })

  // Pages scroll inside the window, so the window has to grow by what they hide.
  const hidden = await page.evaluate(() => {
    const scrollers = [...document.querySelectorAll('.page, .page *')]
      .filter(box => box.scrollHeight > box.clientHeight && getComputedStyle(box).overflowY === 'auto')
    return Math.max(0, ...scrollers.map(box => box.scrollHeight - box.clientHeight))
  })
  if (hidden < 40) return
  const screen = page.viewportSize()!
  await page.setViewportSize({ ...screen, height: Math.min(screen.height + hidden, longestPicture) })
  await phone.settle()
  await page.screenshot({ path: `${name}.long.png`, animations: 'disabled' })
  await page.setViewportSize(screen)
}
