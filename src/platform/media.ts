import { closeWithPage } from './closeWithPage'
import { coverPages } from './navigation'
import { download } from './download'
import { showModal, showToast } from './feedback'
import { reduceImages } from './photos'
import { withoutLeaving } from './runtime'
import { isPhone, systemName } from './system'

export interface Wish {
  /** The most files that may be chosen; 1 by default. */
  count?: number
  /** Told when more were chosen, of which none is taken then. Without this text, the first ones are taken. */
  tooMany?: string
  /** Opens the camera instead of the album. */
  fromCamera?: boolean
  /** Keeps pictures at their original size. By default they are reduced. */
  isOriginal?: boolean
}

/** A field that is in no document and that nothing refers to may be collected while its chooser is open, and the choice is lost. */
const openFields = new Set<HTMLInputElement>()

/** WebView 111 and 112 don't tell that a chooser was cancelled. There it counts as closed when the app has been in front again for a moment. */
const tellsCancel = !/Chrome\/11[12]\./.test(navigator.userAgent)
function afterReturn(run: () => void) {
  document.addEventListener('visibilitychange', function handle() {
    if (document.hidden) return
    document.removeEventListener('visibilitychange', handle)
    setTimeout(run, 1000)
  })
}

/** Lets the user choose files; `accept` is that of a file input. Resolves with an empty list if the user cancels. */
export async function chooseFiles(accept = '', { count = 1, tooMany, fromCamera }: Wish = {}): Promise<File[]> {
  const field = Object.assign(document.createElement('input'), { type: 'file', accept, multiple: count > 1 })
  if (fromCamera) field.capture = 'environment'
  const files = await withoutLeaving(() => new Promise<File[]>((resolve) => {
    openFields.add(field)
    const finish = () => {
      openFields.delete(field)
      resolve([...field.files ?? []])
    }
    field.onchange = field.oncancel = finish
    if (!tellsCancel) afterReturn(finish)
    field.click()
  }))
  if (files.length <= count) return files
  // The phone's chooser knows no limit.
  showToast(tooMany ?? `本次最多选择${count}${accept === 'image/*' ? '张图片' : '个文件'}`)
  return tooMany ? [] : files.slice(0, count)
}

const isAndroidPackage = isPhone && systemName === 'android'

/** Offers the phone's settings, where the user can give a permission that he has refused. */
async function askForPermission(content: string) {
  if (await showModal({ title: '提示', content })) (await import('./phone')).openSettings()
}

/** Android opens no camera for a user who has refused it for good, and only tells that nothing was chosen. A camera that opens hides the app. */
async function takePhoto(wish: Wish) {
  let wasHidden = false
  document.addEventListener('visibilitychange', () => { wasHidden = true }, { once: true })
  const files = await chooseFiles('image/*', wish)
  if (isAndroidPackage && !files.length && !wasHidden) void askForPermission('需要您授权使用相机')
  return files
}

export async function chooseImages(wish: Wish = {}): Promise<File[]> {
  const files = await (wish.fromCamera ? takePhoto(wish) : chooseFiles('image/*', wish))
  return wish.isOriginal ? files : reduceImages(files)
}

export const chooseVideos = (): Promise<File[]> => chooseFiles('video/*')

/** Shows pictures on the full screen, where the user can swipe and zoom. */
export async function previewImages(images: string[], startPosition = 0): Promise<void> {
  if (!images.length) return
  const [{ showImagePreview }] = await Promise.all([import('vant/es/image-preview'), import('vant/es/image-preview/style/index')])
  const preview = showImagePreview({ images, startPosition, loop: false, closeOnPopstate: false, overlayStyle: { background: '#000' }, onClose: handleClose })
  const close = () => preview?.close()
  const uncover = coverPages(close)
  const stopWatching = closeWithPage(close)

  function handleClose() {
    uncover()
    stopWatching()
  }
}

/** The Android package can't show a video on the full screen, so its players have no button for that. */
export const playerControls = isAndroidPackage ? 'nofullscreen' : undefined

export async function previewVideo(url: string): Promise<void> {
  const [{ openView }, { default: player }] = await Promise.all([import('./view'), import('./views/video-player.vue')])
  const { close, closed } = openView(player, { url })
  void closed.then(closeWithPage(close))
}

/** Puts a picture into the phone's album, or among a browser's downloads, and tells the user how it went. */
export async function saveImage(image: Blob | string, onNotSaved = () => showToast('保存失败')): Promise<void> {
  try {
    const blob = typeof image === 'string' ? await (await fetch(image)).blob() : image
    if (isPhone) await (await import('./album')).saveToAlbum(blob)
    else download(blob, `woyuan-${Date.now()}.${blob.type.split('/')[1]}`)
    showToast('保存成功', { icon: 'success' })
  }
  catch (reason) {
    console.error('at platform/media: saveImage', reason)
    if ((reason as { code?: string }).code !== 'accessDenied') onNotSaved()
    else void askForPermission('需要您授权保存图片到相册')
  }
}
