import type { IncomingMessage, RequestListener, Server } from 'node:http'
import { Duplex, Transform } from 'node:stream'

/** Mostly short and now and then long, so that things overtake each other as they do on a busy machine. */
const drawDelay = (longest: number) => longest * Math.random() ** 3

/** Passes everything on in its order, each piece a little late. */
function lateStream(longest: number): Transform {
  let passed: Promise<unknown> = Promise.resolve()
  return new Transform({
    transform(chunk, _encoding, done) {
      const due = new Promise(resolve => setTimeout(resolve, drawDelay(longest)))
      passed = Promise.all([passed, due]).then(() => this.push(chunk))
      done()
    },
    flush: done => void passed.then(() => done()),
  })
}

/**
 * Holds back the browsers' requests, the answers and the socket's frames, each by up to `longest` ms.
 * A journey that passes only because the back end is usually quicker than the test then fails.
 */
export function addLag(server: Server, longest: number): void {
  const later = (run: () => void) => void setTimeout(run, drawDelay(longest))
  const [answer] = server.listeners('request') as RequestListener[]
  const [upgrade] = server.listeners('upgrade')
  server.removeAllListeners('request').removeAllListeners('upgrade')

  server.on('request', (request, response) => {
    if (!request.headers['user-agent']?.startsWith('Mozilla')) return answer!(request, response)
    const end = response.end.bind(response) as (...values: unknown[]) => void
    if (request.url!.startsWith('/v1-zanth/')) Object.assign(response, { end: (...values: unknown[]) => later(() => end(...values)) })
    later(() => answer!(request, response))
  })
  server.on('upgrade', (request: IncomingMessage, socket: Duplex, head: Buffer) => {
    const [readable, writable] = [socket.pipe(lateStream(longest)), lateStream(longest)]
    writable.pipe(socket)
    const late = Duplex.from({ readable, writable })
    for (const [one, other] of [[socket, late], [late, socket]] as const) one.on('error', () => {}).on('close', () => other.destroy())
    upgrade!(request, late, head)
  })
}
