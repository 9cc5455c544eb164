import { expect, test, vi } from 'vitest'
import { startRecording, stopRecording } from '@/platform/recorder'
import { sendFile } from '@/platform/transfer'
import { recorder } from './recorder'

vi.mock('@/platform/recorder', () => ({ startRecording: vi.fn(), stopRecording: vi.fn() }))
vi.mock('@/platform/transfer', () => ({ sendFile: vi.fn() }))

test('each recording stops once and is sent only when it is wanted', async () => {
  vi.mocked(stopRecording).mockResolvedValue({ file: new File([], 'voice.mp3'), duration: 3 })
  vi.mocked(sendFile).mockResolvedValueOnce('{"code":1000,"data":"/files/a.mp3"}').mockResolvedValueOnce('{"code":5000,"message":"文件过大"}')

  await recorder.start()
  recorder.close()
  expect([vi.mocked(stopRecording).mock.calls.length, vi.mocked(sendFile).mock.calls.length]).toEqual([1, 0])

  await recorder.start()
  const sent = recorder.upload()
  recorder.close()
  expect(await sent).toEqual({ duration: 3, url: '/files/a.mp3' })

  await recorder.start()
  recorder.close()
  await expect(recorder.upload()).rejects.toMatchObject({ message: '文件过大' })
  expect([vi.mocked(startRecording).mock.calls.length, vi.mocked(stopRecording).mock.calls.length]).toEqual([3, 3])
})
