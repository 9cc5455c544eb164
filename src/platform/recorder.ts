import { askWithReason } from './permission'

export interface Recording {
  file: File
  /** In whole seconds. */
  duration: number
}

let recording: Promise<() => Promise<Recording>> | undefined

/** Loads the encoder ahead of time, so that a recording starts at the touch. */
export const prepareRecording = (): void => void import('./mp3').catch(() => {})

/** Starts a recording and resolves once the microphone is live. Only one recording runs at a time. */
export async function startRecording(): Promise<void> {
  if (recording) throw new Error('正在录音')
  recording = record()
  try {
    await recording
  }
  catch (reason) {
    recording = undefined
    throw reason
  }
}

/** Ends the recording and returns it as an mp3. It may be called while the phone is still asking for the microphone. */
export async function stopRecording(): Promise<Recording> {
  if (!recording) throw new Error('没有录音')
  const finish = await recording
  recording = undefined
  return finish()
}

async function record() {
  const [stream, { encode }] = await Promise.all([
    askWithReason('microphone', () => navigator.mediaDevices.getUserMedia({ audio: true })),
    import('./mp3'),
  ])
  const releaseMicrophone = () => stream.getTracks().forEach(track => track.stop())
  const finish = await encode(stream.getAudioTracks()[0]!).catch((reason) => {
    releaseMicrophone()
    throw reason
  })
  const start = Date.now()
  return async () => {
    const duration = Math.round((Date.now() - start) / 1000)
    const bytes = await finish().finally(releaseMicrophone)
    return { file: new File([bytes], 'voice.mp3', { type: 'audio/mpeg' }), duration }
  }
}
