import { readdirSync } from 'node:fs'
import { basename } from 'node:path'
import { expect, test } from './gallery'

const demos = readdirSync('src/components', { recursive: true, encoding: 'utf8' }).filter(file => file.endsWith('.demo.vue')).map(file => basename(file, '.demo.vue'))

for (const width of [320, 820]) {
  test(`nothing sticks out on a screen of ${width} px`, async ({ openDemo }) => {
    const page = await openDemo('', '顾明远')
    await page.setViewportSize({ width, height: 844 })
    const tooWide = await page.evaluate(async (names) => {
      const found: string[] = []
      for (const name of names) {
        location.hash = `#/${name}`
        while (!document.querySelector(`[data-demo="${name}"]`)) await new Promise(requestAnimationFrame)
        // Some demos draw their content a moment after they are mounted.
        await new Promise(resolve => setTimeout(resolve, 50))
        const { scrollWidth, clientWidth } = document.querySelector('.page')!
        if (scrollWidth > clientWidth) found.push(name)
      }
      return found
    }, demos)
    expect(tooWide).toEqual([])
  })
}
