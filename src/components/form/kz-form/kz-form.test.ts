/*
 * Mounts the form in a detached node and checks how far the redraw after a key stroke reaches,
 * which parts turn inert while an action runs, and how a pending validation ends on unmount. The
 * steps wait for Vue's next tick, since neither redraws nor inertness show up before it.
 */
import { expect, test } from 'vitest'
import { createApp, defineComponent, h, nextTick, ref, useTemplateRef, type ComponentPublicInstance } from 'vue'
import { useAction } from '@/composables/useAction'
import { toast } from '@/platform/feedback'
import Demo from './kz-form.demo.vue'
import KzForm from './kz-form.vue'

test('a key stroke redraws its own row only', async () => {
  const redrawn: ComponentPublicInstance[] = []
  const root = document.createElement('div')
  // The mixin applies to every component of the app, so each one that updates records itself.
  createApp(Demo).mixin({ updated() { redrawn.push(this) } }).mount(root)
  await nextTick()
  // Drops the updates caused by mounting, so that only those of the key stroke are counted.
  redrawn.length = 0

  const input = root.querySelector('input')!
  input.value = '12'
  input.dispatchEvent(new Event('input'))
  await nextTick()

  // Without this line the next check would also pass if nothing had redrawn.
  expect(redrawn.length).toBeGreaterThan(0)
  expect(redrawn.filter(part => !input.closest('.van-field')!.contains(part.$el))).toEqual([])
})

test('while it is being sent a form takes no input, but a picture that it waits for can still be taken away', async () => {
  const isUploading = ref(true)
  let answer = () => {}
  let action!: { run: () => Promise<void> }
  const root = document.createElement('div')
  createApp(defineComponent(() => {
    const form = useTemplateRef<InstanceType<typeof KzForm>>('form')
    action = useAction(async () => {
      await form.value!.validate()
      // Stays pending until `answer` is called, which holds the action in its running state for
      // the checks.
      await new Promise<void>((resolve) => { answer = resolve })
    })
    return () => h(KzForm, { ref: 'form' }, () => [h('input'), h('p', isUploading.value ? h('button', { 'data-open-while-sending': '' }) : 'stored')])
  })).mount(root)
  const isShut = (selector: string) => !!root.querySelector(selector)!.closest('[inert]')

  const sending = action.run()
  await nextTick()
  expect(['input', 'button'].map(isShut)).toEqual([true, false])
  isUploading.value = false
  // The paragraph can turn inert only after the button has left the DOM, hence the polling.
  await expect.poll(() => isShut('p')).toBe(true)
  answer()
  await sending
  await nextTick()
  expect(['input', 'p'].map(isShut)).toEqual([false, false])
})

test('whoever leaves while his form still waits for a picture is told that it wasn\'t sent', async () => {
  const app = createApp(KzForm)
  const form = app.mount(document.createElement('div')) as InstanceType<typeof KzForm>
  const answer = form.validate()
  app.unmount()
  expect(await answer).toBe(false)
  expect(toast.value?.text).toContain('尚未提交')
})
