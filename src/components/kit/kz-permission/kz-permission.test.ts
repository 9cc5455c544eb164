import { mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { configStore } from '@/store/configStore'
import KzPermission from './kz-permission.vue'
import type { PermissionType } from './purposes'

vi.spyOn(console, 'log').mockImplementation(() => {})
beforeEach(() => localStorage.clear())

/** Opens the explanation and returns whether `onConfirm` ran at once. */
function runsAtOnce(permissionType: PermissionType): boolean {
  const onConfirm = vi.fn()
  mount(KzPermission, { props: { permissionType, onConfirm } }).vm.open()
  return onConfirm.mock.calls.length === 1
}

it('asks once for what one permission covers', () => {
  expect(runsAtOnce('photoVideo')).toBe(false)
  configStore.setPhotoVideoPermission(1)
  const all: PermissionType[] = ['photoVideo', 'photoAva', 'photoFeedback', 'photoComplaint', 'camera', 'cameraAva', 'cameraScan', 'homeCameraScan', 'fileAccess']
  expect(all.filter(runsAtOnce)).toEqual(all.slice(0, 4))
})

it.each([[0, false], ['1', true], ['broken', false]])('takes the stored answer %j', (answer, isAllowed) => {
  localStorage.setItem('storage_setCameraPermission', JSON.stringify(answer))
  expect(runsAtOnce('cameraScan')).toBe(isAllowed)
})

it('explains what it does not know, every time', () => {
  configStore.setCameraPermission(1)
  expect(runsAtOnce('microphone' as PermissionType)).toBe(false)
})

it('survives a step that opens it again or fails', () => {
  configStore.setCameraPermission(1)
  const onConfirm = vi.fn(() => {
    permission.vm.open()
    throw new Error('no camera')
  })
  const permission = mount(KzPermission, { props: { permissionType: 'camera', onConfirm } })
  expect(() => permission.vm.open()).toThrow('no camera')
  expect(() => permission.vm.open()).toThrow('no camera')
  expect(onConfirm).toHaveBeenCalledTimes(2)
})
