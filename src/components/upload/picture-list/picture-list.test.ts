import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import PictureSource from '../picture-source.vue'
import PictureList from './picture-list.vue'

test.each([
  ['a single picture is replaced by the one that is chosen after it', 1, [['a'], ['b']], ['b']],
  ['a full list takes no further picture', 2, [['a', 'b'], ['c']], ['a', 'b']],
])('while pictures are on their way, %s', async (_, count, choices, expected) => {
  const list = mount(PictureList, {
    props: { count, send: async ({ name }: File) => name, 'onUpdate:modelValue': (modelValue: string[]) => list.setProps({ modelValue }) },
  })
  for (const names of choices) list.getComponent(PictureSource).vm.$emit('choose', names.map(name => new File([], name)))
  await vi.waitFor(() => expect(list.props('modelValue')).toEqual(expected))
})
