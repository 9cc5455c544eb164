import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import KzDialog from './kz-dialog.vue'

vi.spyOn(console, 'log').mockImplementation(() => {})
const member = { id: 7 }

const names = ['first', 'second', 'third', 'four', 'common']
const openDialog = (props = {}) => mount(KzDialog, {
  props: { firstBtnName: true, secondBtnName: true, thirdBtnName: true, fourBtnName: true, commonBtnName: true, ...props },
  slots: Object.fromEntries(names.map(name => [`${name}-btn`, name])),
})
let dialog: ReturnType<typeof openDialog>
afterEach(() => dialog.unmount())

const panel = () => document.querySelector<HTMLElement>('[role=dialog]')!
const isOpen = () => panel().style.display !== 'none'

async function tap(name: string) {
  const target = [...panel().querySelectorAll<HTMLElement>('button, div')].findLast(element => element.textContent!.trim() === name)!
  target.click()
  await flushPromises()
}

it.each([
  // button, opened with, own settings, what the page hears, whether the dialog stays open
  ['first', member, {}, [], false],
  ['first', 'spaceName', {}, [], true],
  ['second', 'spaceName', {}, [], false],
  ['third', member, {}, [member], true],
  ['third', member, { dalyClose: false }, [member], false],
  ['third', undefined, {}, [{}], true],
  ['third', 0, {}, [{}], true],
  ['four', 'spaceName', {}, [], false],
  ['common', member, { dalyClose: false }, [member], true],
])('the %s button, opened with %j %j', async (name, payload, props, heard, staysOpen) => {
  dialog = openDialog(props)
  dialog.vm.open(payload)
  await flushPromises()
  await tap(name)
  expect(dialog.emitted(`${name}Btn`)).toEqual([heard])
  expect(isOpen()).toBe(staysOpen)
})

it('closes before the page acts, so the page can open it again', async () => {
  dialog = openDialog({ onSecondBtn: () => dialog.vm.open() })
  dialog.vm.open()
  await flushPromises()
  await tap('second')
  expect(isOpen()).toBe(true)
})

it('keeps what it was last opened for', async () => {
  dialog = openDialog()
  dialog.vm.open('spaceName')
  dialog.vm.close()
  dialog.vm.open()
  await flushPromises()
  await tap('first')
  expect(isOpen()).toBe(true)
  await tap('third')
  expect(dialog.emitted('thirdBtn')).toEqual([['spaceName']])
})

it('orders the buttons by their weight', async () => {
  dialog = openDialog()
  dialog.vm.open()
  await flushPromises()
  expect(panel().textContent).toBe('firstthirdcommonsecondfour')
})
