import { createServer, type IncomingMessage, type RequestListener, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import multipart from '@fastify/multipart'
import fastify, { type FastifyError } from 'fastify'
import { WebSocketServer } from 'ws'
import { HOUR } from '@/common/date'
import { areas } from './areas.ts'
import { Refusal } from './core/answers.ts'
import { Api } from './core/api.ts'
import { Hub } from './core/hub.ts'
import { translateAddresses } from './core/ownFiles.ts'
import { Sessions } from './core/sessions.ts'
import { standInsPage } from './core/standIns.ts'
import { World } from './core/world.ts'
import { seedDemo, type Demo } from './demo/index.ts'

export interface Options {
  port: number
  /** The address to listen on. By default only this machine is answered. */
  host?: string
  /** Where the world is kept; without it every start begins anew. */
  dataFile?: string
  /** How long an access token lasts, in ms. */
  tokenLife?: number
  /** The largest upload, in bytes. */
  maxFileSize?: number
  /** Answers what isn't a call: the app's own files. */
  serveWeb?: (server: Server) => Promise<RequestListener> | RequestListener
}

/** `demo` names the records of a new world; it is empty for one that was read from its file. */
export type Backend = Awaited<ReturnType<typeof startServer>>

const isCall = ({ url = '' }: IncomingMessage) => /^\/(v1-zanth|captcha|files|dev|h5|pc)\//.test(url)

function toRefusal(error: FastifyError | Refusal): Refusal {
  if (error instanceof Refusal) return error
  // Fastify gives a status below 500 to a body that it can't read.
  if (error.statusCode && error.statusCode < 500) return new Refusal('请求参数有误')
  console.error(error)
  return new Refusal('服务异常，请稍后重试', 500)
}

/** The development back end: calls, socket and the app on one port. */
export async function startServer({ port, host = '127.0.0.1', dataFile, tokenLife = 2 * HOUR, maxFileSize = 200 * 1024 * 1024, serveWeb }: Options) {
  const world = new World(dataFile)
  const sessions = new Sessions(world, tokenLife)
  const hub = new Hub(sessions)

  let web: RequestListener = (_request, response) => response.writeHead(404).end()
  const server = fastify({
    bodyLimit: 50 * 1024 * 1024,
    forceCloseConnections: true,
    serverFactory: handle => createServer((request, response) => isCall(request) || request.method === 'OPTIONS' ? handle(request, response) : web(request, response)),
  })
  await server.register(multipart, { limits: { fileSize: maxFileSize } })
  server.addContentTypeParser('application/x-www-form-urlencoded', { parseAs: 'string' }, (_request, text, done) =>
    done(null, Object.fromEntries(new URLSearchParams(text as string))))

  // A phone loads its pages from another origin than the back end's.
  server.addHook('onRequest', async (request, reply) => {
    if (request.url.startsWith('/dev/')) return
    reply.headers({
      'access-control-allow-origin': '*',
      'access-control-allow-headers': 'accessToken, refreshToken, source, content-type',
      'access-control-allow-methods': 'GET, POST, PUT, DELETE',
    })
    if (request.method === 'OPTIONS') return reply.code(204).send()
  })
  translateAddresses(server)
  server.setErrorHandler<FastifyError | Refusal>((error, _request, reply) => {
    const { code, message } = toRefusal(error)
    void reply.code(200).send({ code, message, data: null })
  })
  server.setNotFoundHandler((request, reply) => reply.send({ code: 404, message: `没有接口 ${request.method} ${request.url.split('?')[0]}`, data: null }))

  const api = new Api(server, world, hub, sessions)
  for (const start of [...Object.values(areas).flat(), standInsPage]) start(api)
  const demo = world.isNew ? seedDemo(api) : {} as Demo
  const clock = setInterval(() => api.deadlines.endDue(), 1000).unref()

  const sockets = new WebSocketServer({ noServer: true })
  server.server.on('upgrade', (request, socket, head) => {
    // An error that nobody hears would end the process, and a connection can break at any moment.
    socket.on('error', () => socket.destroy())
    if (request.url?.startsWith('/zanth-socket')) sockets.handleUpgrade(request, socket, head, opened => hub.accept(opened, request.headers.host))
    // Only hot reload listens beside this.
    else if (server.server.listenerCount('upgrade') === 1) socket.destroy()
  })

  if (serveWeb) web = await serveWeb(server.server)
  // The server waits for its connections to end, and sockets don't end by themselves.
  server.addHook('preClose', async () => {
    for (const socket of sockets.clients) socket.terminate()
  })
  server.addHook('onClose', async () => {
    clearInterval(clock)
    world.close()
  })
  await server.listen({ port, host })
  const { port: opened } = server.server.address() as AddressInfo
  return { server, api, demo, url: `http://localhost:${opened}`, close: () => server.close() }
}
