import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import HeadImage from './head-image.vue'

test.each([
  ['abc', 'A', '#5daa31'],
  ['a', 'A', '#c7515a'],
  ['A', 'A', '#326eb6'],
  ['林嘉树', '林', '#326eb6'],
  ['𠮷田', '𠮷', '#c7515a'],
  ['', '', '#fff'],
  [null, '', '#fff'],
])('without a picture %s shows as %s on %s', (name, initial, colour) => {
  const avatar = mount(HeadImage, { props: { name } })
  expect(avatar.text()).toBe(initial)
  expect(avatar.html()).toContain(`background: ${colour}`)
})

test('a picture that fails gives way to the initial, until there is another', async () => {
  const avatar = mount(HeadImage, { props: { name: '林嘉树', url: '/gone.png' } })
  await avatar.get('img').trigger('error')
  expect(avatar.text()).toBe('林')
  await avatar.setProps({ url: '/new.png' })
  expect(avatar.get('img').attributes('src')).toBe('/new.png')
})

test('a tap on the delete badge tells whom, and is no tap on the avatar', async () => {
  const onDelete = vi.fn()
  const onClick = vi.fn()
  const avatar = mount(HeadImage, { props: { id: 7, role: 2, showDelete: true, onDelete }, attrs: { onClick } })
  await avatar.get('button').trigger('click')
  expect(onDelete.mock.calls).toEqual([[7]])
  expect(onClick).not.toHaveBeenCalled()
  await avatar.trigger('click')
  expect(onClick).toHaveBeenCalledOnce()
})

test.each([[0, true], [2, true], [5, true], [1, false], [6, false]])('role %i may be deleted: %s', (role, isOffered) => {
  expect(mount(HeadImage, { props: { role, showDelete: true } }).find('button').exists()).toBe(isOffered)
})
