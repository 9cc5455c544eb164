import { expect, test } from 'vitest'
import { getStatus, getTabs } from './scenes'

test.each([
  ['1', 'default', 0, '沟通视图'],
  ['3', 'default', 1, '投票视图'],
  ['1', 'ing', 0, '议事中'],
  ['1', 'complate', 1, '议事完结'],
  ['2', 'EDITING', 1, '合同拟定中'],
  ['2', 'CONFIRMING', 0, '签约确认中'],
  ['2', 'PRE_SIGN', 0, '签约状态:签章中'],
  ['2', 'START_SIGN', 0, '签约状态:签章中'],
  ['2', 'REDIT_CONFIRMING', 1, '签约完成'],
  ['3', 'complate', 0, '投票已结束'],
  ['2', 'ing', 0, undefined],
  ['4', 'EDITING', 0, undefined],
])('scene %s in state %s on tab %s says %s', (scene, state, tab, text) => {
  expect(getStatus(scene, state, tab).text).toBe(text)
})

test('a scene without a second view has no tabs', () => {
  expect(getTabs('5')).toEqual([])
})
