import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { toast } from '@/platform/feedback'
import { reduceImages } from '@/platform/photos'
import { useChosenOrder } from './useChosenOrder'
import { useUpload, type UploadLimits } from './useUpload'

const file = (name: string, size = 1) => new File([new Uint8Array(size)], name)

function setUp(limits?: UploadLimits, onFailed?: () => void) {
  const sent: Record<string, { resolve: (url: string) => void, reject: (reason: unknown) => void }> = {}
  let stored = ['old']
  const place = useChosenOrder<string>(url => url)
  const scope = effectScope()
  const uploads = scope.run(() => useUpload<string>({
    limits,
    onFailed,
    send: ({ name }) => new Promise((resolve, reject) => { sent[name] = { resolve, reject } }),
    onStored: (url, _file, turn) => { stored = place(stored, url, turn) },
  }))!
  return { uploads, sent, stored: () => stored, leave: () => scope.stop() }
}

test('files keep the order of choice, and a removed one never arrives', async () => {
  const { uploads, sent, stored } = setUp()
  uploads.add([file('a'), file('b'), file('c')])
  const finished = uploads.finish()
  uploads.remove(uploads.pending[1]!)
  for (const name of ['c', 'b', 'a']) sent[name]!.resolve(name)
  expect([await finished, stored()]).toEqual([true, ['old', 'a', 'c']])
})

test('a failed file stays, holds back the sending and keeps its place when it is sent again', async () => {
  const { uploads, sent, stored } = setUp()
  uploads.add([file('a'), file('b')])
  sent.a!.reject({ code: 1417, message: '图片违规' })
  sent.b!.resolve('b')
  expect([await uploads.finish(), stored(), toast.value?.text]).toEqual([false, ['old', 'b'], '图片违规'])

  uploads.retry(uploads.pending[0]!)
  sent.a!.resolve('a')
  await vi.waitFor(() => expect(stored()).toEqual(['old', 'a', 'b']))
  expect(await uploads.finish()).toBe(true)
})

test('a file that fails while it is waited for holds back the sending, even if it is then taken away', async () => {
  const { uploads, sent } = setUp(undefined, () => uploads.clear())
  uploads.add([file('cover')])
  const finished = uploads.finish()
  sent.cover!.reject(new Error('lost'))
  expect([await finished, await uploads.finish()]).toEqual([false, true])
})

test('a failed file that the user removes while others are waited for holds nothing back', async () => {
  const { uploads, sent } = setUp()
  uploads.add([file('a'), file('b')])
  sent.a!.reject(new Error('lost'))
  await vi.waitFor(() => expect(uploads.pending[0]!.isFailed).toBe(true))
  const finished = uploads.finish()
  uploads.remove(uploads.pending[0]!)
  sent.b!.resolve('b')
  expect(await finished).toBe(true)
})

test('a photo that is still being prepared is waited for', async () => {
  const { uploads, sent, stored } = setUp()
  void reduceImages([new File([], 'photo', { type: 'image/png' })]).then(uploads.add)
  const finished = uploads.finish()
  await vi.waitFor(() => sent.photo!.resolve('photo'))
  expect([await finished, stored()]).toEqual([true, ['old', 'photo']])
})

test('a photo that is prepared only after the user has left the page isn\'t sent', () => {
  const { uploads, sent, leave } = setUp()
  leave()
  uploads.add([file('photo')])
  expect(sent).toEqual({})
})

test('limits are checked before anything is sent', () => {
  const { uploads, sent } = setUp({ maxSize: 1, formats: 'jpg、pdf' })
  uploads.add([file('exact.PDF', 1024 * 1024), file('large.pdf', 1024 * 1024 + 1), file('pdf'), file('a.pdf.exe')])
  expect(Object.keys(sent)).toEqual(['exact.PDF'])
})
