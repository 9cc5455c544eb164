import { sendFile, type Transfer } from '@/platform/transfer'
import { CALL_PREFIX, toRequest, type Call } from './call'
import { appConfig } from './config'
import type { Envelope } from './answers'
import { sendOnce } from './onceSteps'
import { exchange } from './request'

/** What each kind of upload answers with. */
export interface Uploaded {
  image: { originUrl: string, thumbUrl: string }
  video: { videoUrl: string, coverUrl: string }
  file: string
}

export interface UploadOptions extends Transfer {
  /** The file's name, when it has none of its own. */
  name?: string
}

/** A success that names no address counts as a refusal. */
const NO_ADDRESS = { code: 'NO_ADDRESS', message: '文件上传失败' }

function send<Answer>(url: string, file: Blob, options?: UploadOptions): Promise<Answer> {
  return exchange<Answer>(async header => JSON.parse(await sendFile({ ...options, url: appConfig.BASE_URL + url, file, header })) as Envelope<Answer>)
}

/** Stores a file with the back end. Rejects with the envelope of a refusal; the caller shows why. */
export async function upload<Kind extends keyof Uploaded>(
  kind: Kind,
  file: Blob,
  { isPermanent, ...options }: UploadOptions & { isPermanent?: boolean } = {},
): Promise<Uploaded[Kind]> {
  const stored = await send<Uploaded[Kind]>(`${CALL_PREFIX}/im/${kind}/upload${isPermanent ? '?isPermanent=true' : ''}`, file, options)
  if (kind === 'image' && !(stored as Uploaded['image'] | null)?.originUrl) throw NO_ADDRESS
  return stored
}

/** Sends a file to a declared call. The file is the body, so the call's address names all of its input: '…/upload/image?taskId=:taskId'. */
export async function uploadTo<Input, Answer>(target: Call<Input, Answer>, input: Input, file: Blob, options?: UploadOptions): Promise<Answer> {
  const { url } = toRequest(target, input)
  if (!url) throw new Error('没有请求地址')
  if (!target.isOnce) return send(url, file, options)
  // After a failure the user chooses the file anew, and it comes as another object.
  const data = [(file as File).name, file.size]
  // Another file is no correction of this one.
  return sendOnce({ url, data, place: data }, urlWithId => send(urlWithId, file, options))
}
