/** Measures a picture or video, so that the chat can reserve its room while it loads. Undefined if the file can't be read. */
export async function measure(file: File): Promise<{ width: number, height: number, duration?: number } | undefined> {
  if (file.type.startsWith('image/')) {
    const picture = await createImageBitmap(file).catch(() => undefined)
    return picture && { width: picture.width, height: picture.height }
  }
  if (!file.type.startsWith('video/')) return
  const url = URL.createObjectURL(file)
  const video = Object.assign(document.createElement('video'), { preload: 'metadata', src: url })
  await new Promise((resolve) => {
    video.onloadedmetadata = resolve
    video.onerror = resolve
  })
  URL.revokeObjectURL(url)
  const { videoWidth, videoHeight, duration } = video
  if (!videoWidth) return
  return { width: videoWidth, height: videoHeight, duration: Number.isFinite(duration) ? Math.round(duration) : undefined }
}
