import type { Page } from '@playwright/test'

/** How smoothly a list of 5,000 rows scrolls on a processor slowed down four times. The page's base address is the gallery's. */
export async function measure(page: Page): Promise<void> {
  await page.goto('/gallery/index.html?rows=5000#/kz-refresh-list')
  await page.getByText('储能电池采购合同 1', { exact: true }).waitFor()
  // A real user pauses to read before scrolling.
  await page.waitForTimeout(1000)
  const phone = await page.context().newCDPSession(page)
  await phone.send('Emulation.setCPUThrottlingRate', { rate: 4 })

  const recording = page.evaluate(async () => {
    const frames: number[] = []
    const start = performance.now()
    for (let last = start; last < start + 4000;) {
      const now = await new Promise<number>(requestAnimationFrame)
      frames.push(now - last)
      last = now
    }
    return frames.slice(1).sort((a, b) => a - b)
  })
  await phone.send('Input.synthesizeScrollGesture', { x: 195, y: 500, yDistance: -12_000, speed: 3000, gestureSourceType: 'mouse' })
  const frames = await recording
  await phone.send('Emulation.setCPUThrottlingRate', { rate: 1 })

  const at = (share: number) => frames[Math.floor((frames.length - 1) * share)]!.toFixed(1)
  const late = frames.filter(frame => frame > 25).length
  console.log(`list of 5,000 rows, CPU at a quarter: median frame ${at(0.5)} ms, 95 % within ${at(0.95)} ms, longest ${at(1)} ms, ${late} of ${frames.length} late`)
}
