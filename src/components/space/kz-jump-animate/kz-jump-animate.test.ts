/*
 * Runs the typing animation on fake timers and reads its title and its `finished` event at exact
 * moments. Each test starts a run with `play` and then moves the clock with `shown`, whose steps
 * add up within a test.
 */
import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createPageRecord, pageKey } from '@/platform/navigation'
import KzJumpAnimate from './kz-jump-animate.vue'

beforeEach(() => { vi.useFakeTimers() })
afterEach(() => { vi.useRealTimers() })

/**
 * Mounts the animation on a page record that the test can mark as covered. `ifSinglePage` chooses
 * between one stage and three.
 */
function play(ifSinglePage: boolean) {
  const page = createPageRecord('pages/home/index', {}, {})
  page.isShown = true
  const animation = mount(KzJumpAnimate, {
    props: { ifSinglePage, pageOneText: { firstTitle: '验证您身份' }, pageTwoText: { firstTitle: '空间创建中' } },
    global: { provide: { [pageKey as symbol]: page }, stubs: { PagePopup: { template: '<div><slot /></div>' } } },
  })
  animation.vm.open()
  // Lets `passed` more milliseconds go by, counted from the previous call, before it looks.
  const shown = async (passed: number) => {
    await vi.advanceTimersByTimeAsync(passed)
    return { title: animation.find('.active h2').text(), isOver: !!animation.emitted('finished') }
  }
  return { page, animation, shown }
}

// The first letter stands at 0 ms and the fifth at 560 ms, so a letter takes 140 ms. The steps 0 +
// 559 + 1 + 1039 + 1 add up to 1600 ms.
test('a title is typed letter by letter; one stage ends after 1.6 s', async () => {
  const { shown } = play(true)
  expect(await shown(0)).toEqual({ title: '验', isOver: false })
  expect(await shown(559)).toMatchObject({ title: '验证您身' })
  expect(await shown(1)).toMatchObject({ title: '验证您身份' })
  expect(await shown(1039)).toMatchObject({ isOver: false })
  expect(await shown(1)).toMatchObject({ isOver: true })
})

// The second title begins at 3000 ms, the third stands in full at 6000 ms and the run ends at 9000
// ms.
test('three stages follow one another', async () => {
  const { shown } = play(false)
  expect(await shown(3000)).toMatchObject({ title: '空' })
  expect(await shown(3000)).toEqual({ title: '创建成功', isOver: false })
  expect(await shown(3000)).toMatchObject({ isOver: true })
})

test('a stopped run stays as it stands, a covered one ends when its page shows again', async () => {
  const stopped = play(true)
  await stopped.shown(500)
  stopped.animation.vm.clearAllTimer()
  // Letters came at 0, 140, 280 and 420 ms, so a run stopped at 500 ms keeps four of them.
  expect(await stopped.shown(5000)).toEqual({ title: '验证您身', isOver: false })

  const covered = play(true)
  covered.page.isShown = false
  expect(await covered.shown(5000)).toMatchObject({ isOver: false })
  covered.page.isShown = true
  covered.page.hooks.show.forEach(run => run())
  // No time passes here: the end comes with the page's return, as 5000 ms had already gone by
  // while it was covered.
  expect(await covered.shown(0)).toMatchObject({ isOver: true })
})
