import { upload, type Uploaded } from '@/common/upload'
import type { Transfer } from '@/platform/transfer'

/** Null if the phone can't play the video. */
async function captureFirstFrame(file: File): Promise<Blob | null> {
  const video = Object.assign(document.createElement('video'), { muted: true, playsInline: true, preload: 'auto', src: URL.createObjectURL(file) })
  const hasFrame = await new Promise((resolve) => {
    // Safari draws a frame only after a seek.
    video.onloadedmetadata = () => { video.currentTime = 0.1 }
    video.onseeked = () => resolve(true)
    video.onerror = () => resolve(false)
    setTimeout(resolve, 5000, false)
  })
  const canvas = Object.assign(document.createElement('canvas'), { width: video.videoWidth, height: video.videoHeight })
  if (hasFrame) canvas.getContext('2d')!.drawImage(video, 0, 0)
  URL.revokeObjectURL(video.src)
  return hasFrame ? new Promise(resolve => canvas.toBlob(resolve, 'image/jpeg', 0.85)) : null
}

/** Stores a video. If the back end makes no cover for it, its first frame is stored as one. */
export async function uploadVideo(file: File, transfer: Transfer): Promise<Uploaded['video']> {
  const stored = await upload('video', file, transfer)
  if (stored.coverUrl) return stored
  const frame = await captureFirstFrame(file)
  if (!frame) return stored
  const cover = await upload('image', frame, { name: 'cover.jpg', signal: transfer.signal })
  return { ...stored, coverUrl: cover.originUrl }
}
