import { ocrBankAccountPermit, ocrBusinessLicense, ocrIdCard, ocrIdCare } from '@/api/recognition'
import type { Api } from '../core/api.ts'
import { read } from '../core/read.ts'
import { readStoredFile, receiveFile } from '../platform/files.ts'
import { findSample } from './samples.ts'

/** No recognition service is reached from here: the sample pictures of /dev/ are read, and every other picture is unreadable. */
export function recognitionCalls(api: Api): void {
  async function findStoredSample(imageUrl: string) {
    const picture = await readStoredFile(imageUrl)
    return picture && findSample(picture)
  }

  api.answer(ocrIdCard, {}, async (_user, _input, request) => {
    const sample = findSample(await (await receiveFile(request)).toBuffer())
    return sample?.kind === 'face' || sample?.kind === 'back' ? sample.fields : null
  })

  api.answer(ocrIdCare, { imageUrl: read.url, side: read.oneOf(['face', 'back']) }, async (_user, { imageUrl, side }) => {
    const sample = await findStoredSample(imageUrl)
    return sample?.kind === side ? sample.fields : null
  })

  api.answer(ocrBusinessLicense, { imageUrl: read.url }, async (_user, { imageUrl }) => {
    const sample = await findStoredSample(imageUrl)
    return sample?.kind === 'licence' ? sample.fields : null
  })

  api.answer(ocrBankAccountPermit, { imageUrl: read.url }, async (_user, { imageUrl }) => {
    const sample = await findStoredSample(imageUrl)
    return sample?.kind === 'permit' ? sample.fields : null
  })
}
