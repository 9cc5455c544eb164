import { expect, test, vi } from 'vitest'
import { sendFile } from './transfer'

test('a file fails only when no other moves either, behind which it may be waiting, and not after a sleep of the phone', async () => {
  vi.useFakeTimers()
  const requests: any[] = []
  vi.stubGlobal('XMLHttpRequest', class {
    upload: any = {}
    constructor() { requests.push(this) }
    open() {}
    send() {}
    abort() { (this as any).onabort() }
  })
  const [moving, waiting] = ['a', 'b'].map(name => sendFile({ url: '/', file: new File([], name) }))
  for (const loaded of [1, 2, 3]) {
    vi.advanceTimersByTime(50_000)
    requests[0].upload.onprogress({ loaded, total: 4 })
  }
  vi.setSystemTime(Date.now() + 3600_000)
  vi.advanceTimersByTime(60_000)
  Object.assign(requests[1], { responseText: 'stored' }).onload()
  await expect(waiting).resolves.toBe('stored')
  vi.advanceTimersByTime(60_000)
  await expect(moving).rejects.toThrow('文件上传失败')
})
