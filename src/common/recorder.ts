import { startRecording, stopRecording, type Recording } from '@/platform/recorder'
import { upload } from './upload'

let stopped: Promise<Recording> | undefined
const stop = () => stopped ??= stopRecording()

/** The app's one voice recorder. A recording ends with `close` and, if it is to be kept, `upload`, in any order. */
export const recorder = {
  checkIsEnable: (): boolean => true,

  start(): Promise<void> {
    stopped = undefined
    return startRecording()
  },

  close(): void {
    stop().catch(() => {})
  },

  /** The duration is in seconds. */
  async upload(): Promise<{ duration: number, url: string }> {
    const { file, duration } = await stop()
    return { duration, url: await upload('file', file) }
  },
}
