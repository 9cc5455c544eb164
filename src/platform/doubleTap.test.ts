import { expect, test, vi } from 'vitest'
import './doubleTap'
import { coverPages } from './navigation'

vi.useFakeTimers()
document.body.innerHTML = '<button id="edit"><b id="icon"></b></button><button id="submit"></button>'

const find = (id: string) => document.getElementById(id)!
const findCover = () => document.querySelector('body > i')

function tap(target: Element, time = performance.now()) {
  const click = new MouseEvent('click', { bubbles: true, clientX: 100, clientY: 500, detail: 1 })
  target.dispatchEvent(Object.defineProperty(click, 'timeStamp', { value: time }))
}

test('the next tap reaches the same button at once, and what has taken its place only after a moment', () => {
  document.elementFromPoint = () => find('icon')
  tap(find('edit'))
  vi.advanceTimersByTime(200)
  expect(findCover()).toBeNull()

  document.elementFromPoint = () => find('submit')
  vi.advanceTimersByTime(100)
  expect(findCover()).not.toBeNull()
  // Whoever taps three times means no more by it.
  tap(findCover()!)
  vi.advanceTimersByTime(300)
  expect(findCover()).not.toBeNull()
  vi.advanceTimersByTime(100)
  expect(findCover()).toBeNull()
})

test.each([['返回', true], ['发起付款', false]])('whoever goes on tapping %s gets on: %s', (name, getsOn) => {
  find('edit').setAttribute('aria-label', name)
  document.elementFromPoint = () => find('submit')
  tap(find('edit'))
  for (let taps = 0; taps < 2; taps++) {
    vi.advanceTimersByTime(300)
    tap(findCover()!)
  }
  vi.advanceTimersByTime(100)
  expect(!findCover()).toBe(getsOn)
  vi.advanceTimersByTime(1000)
})

test('what appears late can be tapped only once it can have been seen', () => {
  document.elementFromPoint = () => find('edit')
  tap(find('edit'))
  vi.advanceTimersByTime(300)
  document.elementFromPoint = () => find('submit')
  vi.advanceTimersByTime(300)
  expect(findCover()).not.toBeNull()
  vi.advanceTimersByTime(100)
  expect(findCover()).toBeNull()
})

test('a second tap doesn\'t close the menu that the first has opened', () => {
  document.elementFromPoint = () => find('edit')
  tap(find('edit'))
  const closeMenu = coverPages(() => {})
  vi.advanceTimersByTime(100)
  expect(findCover()).not.toBeNull()
  closeMenu()
  vi.advanceTimersByTime(1000)
})

test('a busy phone hands out the second tap late, and still not to what has taken the place', () => {
  const submit = vi.fn()
  find('submit').addEventListener('click', submit)
  document.elementFromPoint = () => find('edit')
  const time = performance.now()
  tap(find('edit'), time)
  document.elementFromPoint = () => find('submit')
  tap(find('submit'), time + 600)
  expect(submit).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1000)
  tap(find('submit'))
  expect(submit).toHaveBeenCalled()
})
