import type { Page } from '@playwright/test'
import { chooseFiles } from '../actions'

interface ChosenFile { name: string, mimeType: string, buffer: Buffer }

/** Taps a button that opens the file chooser, and chooses a file, or the picture that the back end serves at a path. */
export async function chooseFile(phone: Page, button: string, file: string | ChosenFile): Promise<void> {
  const chosen = typeof file === 'string' ? { name: 'picture.png', mimeType: 'image/png', buffer: await (await phone.request.get(file)).body() } : file
  await chooseFiles(phone.getByRole('button', { name: button }).last(), chosen)
}
