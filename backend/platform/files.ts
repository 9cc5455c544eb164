import { randomUUID } from 'node:crypto'
import { createWriteStream } from 'node:fs'
import { readFile, rm } from 'node:fs/promises'
import { extname, resolve } from 'node:path'
import { pipeline } from 'node:stream/promises'
import type { FastifyRequest } from 'fastify'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { User } from '../users/records.ts'

export const filesFolder = resolve('.data', 'files')

export interface Upload { user: User, url: string, name: string, size: number }

/** The address of one of the back end's own paths, as the caller reaches it. */
export const toAddress = ({ protocol, host }: FastifyRequest, path: string): string => new URL(path, `${protocol}://${host}`).href

/** The file that a request carries in its form. */
export async function receiveFile(request: FastifyRequest, maxBytes?: number) {
  const part = request.isMultipart() ? await request.file(maxBytes ? { limits: { fileSize: maxBytes } } : undefined) : undefined
  if (!part) throw new Refusal('没有收到文件')
  return part
}

/** Stores a signed-in user's upload under a name that can't be guessed. Nothing stays of one that arrives incomplete. */
export async function keepUpload(api: Api, request: FastifyRequest, maxBytes?: number): Promise<Upload> {
  const user = api.identify(request)
  const { file, filename } = await receiveFile(request, maxBytes)
  const storedName = randomUUID() + extname(filename).toLowerCase().replace(/[^.\w]/g, '').slice(0, 16)
  const path = resolve(filesFolder, storedName)
  const target = createWriteStream(path)
  try {
    await pipeline(file, target)
    if (file.truncated) throw new Refusal('文件过大，无法上传')
  }
  catch (error) {
    await rm(path, { force: true })
    throw error
  }
  return { user, url: toAddress(request, `/files/${storedName}`), name: filename, size: target.bytesWritten }
}

/** The content of an upload by its address. Only the own folder is read; no other address is ever fetched. */
export async function readStoredFile(url: string): Promise<Buffer | undefined> {
  const storedName = url.match(/\/files\/([\w-]+(?:\.\w+)?)$/)?.[1]
  return storedName ? readFile(resolve(filesFolder, storedName)).catch(() => undefined) : undefined
}
