import { registerMp3Encoder } from '@mediabunny/mp3-encoder'
import { BufferTarget, MediaStreamAudioTrackSource, Mp3OutputFormat, Output } from 'mediabunny'

// No browser can encode mp3 by itself.
registerMp3Encoder()

/** Encodes the microphone's track until the returned function is called. */
export async function encode(track: MediaStreamTrack): Promise<() => Promise<ArrayBuffer>> {
  const output = new Output({ format: new Mp3OutputFormat(), target: new BufferTarget() })
  const source = new MediaStreamAudioTrackSource(track as MediaStreamAudioTrack, { codec: 'mp3', bitrate: 64_000 })
  const failure = source.errorPromise.catch((reason: Error) => reason)
  output.addAudioTrack(source)
  await output.start()
  return async () => {
    const reason = await Promise.race([output.finalize(), failure])
    if (reason) throw reason
    return output.target.buffer!
  }
}
