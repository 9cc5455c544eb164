import { expect, test, vi } from 'vitest'
import { ref } from 'vue'
import { useSavedSwitch } from './useSavedSwitch'

test('changes go out one after another, and after a failed one the value is loaded again', async () => {
  const saved = ref(false)
  let stored = true
  const requests: { isOn: boolean, accept: () => void, refuse: (reason: unknown) => void }[] = []
  const isOn = useSavedSwitch(() => saved.value, async (isOn) => {
    await new Promise<void>((accept, refuse) => requests.push({ isOn, accept, refuse }))
    saved.value = isOn
  }, async () => { saved.value = stored })

  isOn.value = true
  isOn.value = false
  await vi.waitFor(() => expect(requests.map(request => request.isOn)).toEqual([true]))
  requests[0]!.accept()
  await vi.waitFor(() => expect(requests.map(request => request.isOn)).toEqual([true, false]))
  expect(isOn.value).toBe(false)
  requests[1]!.refuse({ code: 5000 })
  await vi.waitFor(() => expect(isOn.value).toBe(true))

  isOn.value = false
  await vi.waitFor(() => expect(requests).toHaveLength(3))
  stored = false
  requests[2]!.refuse(new Error('the answer was lost'))
  await vi.waitFor(() => expect(saved.value).toBe(false))
  expect(isOn.value).toBe(false)
})
