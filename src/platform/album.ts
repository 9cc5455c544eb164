/** The phone's photo album. `media` loads this module only on a phone. */
import { Media } from '@capacitor-community/media'
import { name } from '../../app.json'
import { systemName } from './system'

const findAlbum = async () => (await Media.getAlbums()).albums.find(album => album.name === name)?.identifier

/** Android files pictures under albums; iOS asks only for the right to add one. */
async function getAlbum() {
  if (systemName === 'ios') return
  const album = await findAlbum()
  if (album) return album
  await Media.createAlbum({ name })
  return findAlbum()
}

export async function saveToAlbum(picture: Blob): Promise<void> {
  const reader = new FileReader()
  await new Promise((resolve) => {
    reader.onload = resolve
    reader.readAsDataURL(picture)
  })
  await Media.savePhoto({ path: reader.result as string, albumIdentifier: await getAlbum() })
}
