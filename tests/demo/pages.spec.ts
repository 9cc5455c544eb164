import type { Page } from '@playwright/test'
import { testPage } from '../samples'

const tapping = (...names: string[]) => async (phone: Page) => {
  for (const name of names) await phone.getByRole('button', { name, exact: true }).tap()
}

testPage('pages/demo/event-bus-demo', { act: tapping('触发全局事件'), shows: '类型: SYSTEM_NOTIFICATION' })
testPage('pages/demo/workjs-demo', { act: tapping('创建 Worker', '生成质数'), shows: '结果: [2, 3, 5, 7, 11' })
testPage('pages/demo/workjs-usage', { act: tapping('运行演示'), shows: '"result":120' })
testPage('pages/demo/workjs-business', { act: tapping('Worker计算'), shows: '处理结果可视化' })
testPage('pages/demo/workjs-test', { act: tapping('错误处理测试'), shows: '错误处理正常: 未知的操作类型' })
