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
        const isShown = new Promise(resolve => addEventListener('hashchange', () => setTimeout(resolve, 50), { once: true }))
        location.hash = `#/${name}`
        await isShown
        const { scrollWidth, clientWidth } = document.querySelector('.page')!
        if (scrollWidth > clientWidth) found.push(name)
      }
      return found
    }, demos)
    expect(tooWide).toEqual([])
  })
}
