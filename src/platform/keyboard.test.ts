import { expect, test, vi } from 'vitest'

const viewport = Object.assign(new EventTarget(), { height: 820, scale: 1 })
vi.stubGlobal('visualViewport', viewport)
const { isKeyboardOpen } = await import('./keyboard')

type Size = [width: number, height: number, scale?: number]
function resize([width, height, scale = 1]: Size) {
  vi.stubGlobal('innerWidth', width)
  Object.assign(viewport, { height: height / scale, scale }).dispatchEvent(new Event('resize'))
}

test.each<[string, Size[], boolean[]]>([
  ['is closed', [[820, 1180], [820, 850], [820, 1180]], [true, false]],
  ['changes its height', [[820, 1180], [820, 850], [820, 790], [820, 900]], [true, true, true]],
  ['is turned with the tablet, then closed', [[1180, 820], [1180, 420], [820, 850], [1180, 420], [1180, 820]], [true, true, true, false]],
  ['stays when the window gets wider, then is closed', [[590, 820], [590, 420], [1180, 420], [1180, 820]], [true, true, false]],
  ['stays when the window gets narrower, then is closed', [[1180, 820], [1180, 420], [590, 420], [590, 820]], [true, true, false]],
  ['isn\'t there while the window changes and the page is zoomed', [[1180, 820], [590, 820], [590, 820, 1.7], [1180, 820]], [false, false, false]],
])('a keyboard that %s', (_, [start, ...sizes], expected) => {
  document.body.innerHTML = '<input>'
  resize(start!)
  document.querySelector('input')!.focus()
  expect(sizes.map((size) => {
    resize(size)
    return isKeyboardOpen.value
  })).toEqual(expected)
})
