import { sendFile } from '@/platform/transfer'
import { appConfig } from './config'
import { exchange, type Envelope } from './request'

/** What each kind of upload answers with. */
interface Uploaded {
  image: { originUrl: string, thumbUrl: string }
  video: { videoUrl: string, coverUrl: string }
  file: string
}

/** Stores a file with the back end. Rejects with the envelope of a refusal; the caller shows why. */
export function upload<Kind extends keyof Uploaded>(kind: Kind, file: Blob, name?: string): Promise<Uploaded[Kind]> {
  return exchange<Uploaded[Kind]>(async header =>
    JSON.parse(await sendFile({ url: `${appConfig.BASE_URL}/v1-zanth/im/${kind}/upload`, file, name, header })) as Envelope<Uploaded[Kind]>)
}
