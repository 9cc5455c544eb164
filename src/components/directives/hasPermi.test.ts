/*
 * Mounts a bare element under the directive, once for each stored permission text, and reads its
 * `hidden` flag. A binding without a usable list has to throw during the mount.
 */
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { h, withDirectives } from 'vue'
import { writeStored } from '@/platform/storage'
import { hasPermi } from './hasPermi'

const draw = (codes: unknown) => mount(() => withDirectives(h('i'), [[hasPermi, codes]])).element as HTMLElement

// One shared code is enough to show the element. Text that isn't JSON, or a JSON null, counts as
// no codes.
it.each([
  [JSON.stringify(['remove_a']), true],
  [JSON.stringify(['remove_a', 'quit_channel']), false],
  [undefined, true],
  ['no list', true],
  ['null', true],
])('with %j stored, the element is hidden: %s', (stored, isHidden) => {
  writeStored('userPermissions', stored)
  expect(draw(['quit_channel', 'break_channel']).hidden).toBe(isHidden)
})

it('refuses a binding that names no code', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  for (const codes of [[], undefined, 'quit_channel']) expect(() => draw(codes)).toThrow('请设置操作权限标签["xxx"]格式')
})
