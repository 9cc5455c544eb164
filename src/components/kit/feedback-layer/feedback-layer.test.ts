import { mount } from '@vue/test-utils'
import { expect, onTestFinished, test } from 'vitest'
import { nextTick } from 'vue'
import { showLoading, showToast } from '@/platform/feedback'
import { createPageRecord, pageStack } from '@/platform/navigation'
import FeedbackLayer from './feedback-layer.vue'

test('whoever leaves a page that waits doesn\'t take its loading sign along, but a toast goes with him', async () => {
  onTestFinished(() => { pageStack.length = 0 })
  pageStack.push(createPageRecord('pages/home/index', {}, {}), createPageRecord('pages/mine/mine', {}, {}))
  const layer = mount(FeedbackLayer)
  const leave = async () => {
    pageStack.pop()
    await nextTick()
  }
  showLoading('识别中')
  await nextTick()
  expect(layer.text()).toBe('识别中')
  await leave()
  expect(layer.text()).toBe('')

  showToast('已保存')
  await leave()
  expect(layer.text()).toBe('已保存')
})
