import { mount } from '@vue/test-utils'
import { expect, onTestFinished, test } from 'vitest'
import { nextTick } from 'vue'
import { dropQuestions, showActionSheet, showLoading, showToast } from '@/platform/feedback'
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

test('a question that comes while another is open leaves the buttons of that one in place', async () => {
  onTestFinished(dropQuestions)
  const layer = mount(FeedbackLayer)
  const answer = showActionSheet(['保留我的', '用新的'])
  await nextTick()
  const button = layer.get('button').element
  void showActionSheet(['拍摄', '相册'])
  await nextTick()
  expect(layer.get('button').element).toBe(button)

  button.click()
  expect(await answer).toBe(0)
  await nextTick()
  expect(layer.get('button').text()).toBe('拍摄')
  expect(layer.get('button').element).not.toBe(button)
})
