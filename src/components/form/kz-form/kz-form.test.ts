import { expect, test } from 'vitest'
import { createApp, nextTick, type ComponentPublicInstance } from 'vue'
import Demo from './kz-form.demo.vue'

test('a key stroke redraws its own row only', async () => {
  const redrawn: ComponentPublicInstance[] = []
  const root = document.createElement('div')
  createApp(Demo).mixin({ updated() { redrawn.push(this) } }).mount(root)
  await nextTick()
  redrawn.length = 0

  const input = root.querySelector('input')!
  input.value = '12'
  input.dispatchEvent(new Event('input'))
  await nextTick()

  expect(redrawn.length).toBeGreaterThan(0)
  expect(redrawn.filter(part => !input.closest('.van-field')!.contains(part.$el))).toEqual([])
})
