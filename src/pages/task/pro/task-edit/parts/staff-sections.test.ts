/*
 * Mounts the staff sections with a bare task to check their empty state.
 */
import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import type { Task } from '@/api/task'
import StaffSections from './staff-sections.vue'

test('a task for which nobody is chosen yet says so also if the back end leaves out the empty lists', () => {
  // The cast lets the task omit its staff lists.
  const sections = mount(StaffSections, { props: { task: { id: 1, checkType: 0 } as Task, apply: async () => true } })
  expect(sections.text()).toContain('暂未设置执行人员')
})
