/*
 * Runs the development back end for real and checks whom it answers, what it refuses, and how its
 * stored world survives restarts, failed writes and a second back end. `start` keeps the running
 * back end in `backend`, and the hooks around the tests provide a fresh temporary folder and clear
 * both away. Most requests go over a real port, others through `inject` where an address has to be
 * pretended.
 */
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { existsSync, mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { request, type IncomingMessage } from 'node:http'
import { connect, type AddressInfo, type Socket } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { text } from 'node:stream/consumers'
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { getUserInfo, updateUserInfo } from '@/api/user'
import { serveBuilt } from './core/web.ts'
import { World } from './core/world.ts'
import { signIn } from './demo/users.ts'
import { filesFolder } from './platform/files.ts'
import { startServer, type Backend, type Options } from './server.ts'
import { callAs } from './testing.ts'

let folder: string
let backend: Backend
/**
 * Port 0 lets the system choose a free one. Only the latest back end is remembered, so a test that
 * starts a second must close the first itself.
 */
const start = async (options: Partial<Options> = {}) => backend = await startServer({ port: 0, ...options })

beforeEach(() => { folder = mkdtempSync(join(tmpdir(), 'woyuan-')) })
afterEach(async () => {
  // The back end goes first, since closing it also closes the world, whose file may lie in this
  // folder.
  await backend.close()
  rmSync(folder, { recursive: true })
})

test('the server listens to this machine only', async () => {
  await start()
  expect(backend.server.server.address()).toMatchObject({ address: '127.0.0.1' })
})

describe('the built app', () => {
  /** Sends the target as it stands; `fetch` would tidy it first. */
  async function get(path: string) {
    const [response] = await once(request(backend.url, { path }).end(), 'response') as [IncomingMessage]
    return { status: response.statusCode, body: await text(response) }
  }

  beforeEach(async () => {
    mkdirSync(join(folder, 'dist'))
    // Lies beside `dist`, just where the targets with `..` would lead if they were followed.
    writeFileSync(join(folder, 'secret.json'), 'secret')
    await start({ serveWeb: () => serveBuilt(join(folder, 'dist')) })
  })

  test('gives nothing away from outside its folder', async () => {
    // Besides plain steps upwards there are targets that don't begin with a slash, an encoded
    // slash, a null character and a broken escape. The body must be empty too, so that no error
    // text gets out.
    for (const target of ['*/../../secret.json', 'http://x/../../../secret.json', '/../secret.json', '/..%2fsecret.json', '/%00.json', '/%.json']) {
      expect(await get(target), target).toEqual({ status: 404, body: '' })
    }
  })

  test('answers 404 until it has been built', async () => {
    expect((await get('/')).status).toBe(404)
    // Written after the start, so the running server has to notice a build without a restart.
    writeFileSync(join(folder, 'dist', 'index.html'), 'app')
    expect(await get('/')).toEqual({ status: 200, body: 'app' })
  })
})

test('the page of the stand-ins answers no other machine and no other site', async () => {
  await start()
  // `inject` lets the test pretend a remote address. The given headers come last and can therefore
  // replace the default host.
  const open = (remoteAddress: string, headers: Record<string, string>, method: 'GET' | 'POST' = 'GET') =>
    backend.server.inject({ method, url: '/dev/', remoteAddress, headers: { host: 'localhost:8080', ...headers } })

  const own = await open('127.0.0.1', { origin: 'http://localhost:8080' })
  expect(own.body).toContain('开发环境模拟，非真实服务')
  expect(own.headers).not.toHaveProperty('access-control-allow-origin')
  // The three refusals differ in what is foreign: the address, then the host name although the
  // address is local, then the origin of a POST.
  expect((await open('192.168.1.7', {})).statusCode).toBe(403)
  expect((await open('127.0.0.1', { host: 'rebound.example.com:8080' })).statusCode).toBe(403)
  expect((await open('127.0.0.1', { origin: 'https://example.com' }, 'POST')).statusCode).toBe(403)
})

test('a connection that breaks after asking for an unknown socket ends nothing', async () => {
  await start()
  const { port } = backend.server.server.address() as AddressInfo
  // Listened for before connecting, so the event can't be missed. This listener also makes two for
  // `upgrade`, so the server leaves the unknown socket open, and it is the error emitted below
  // that closes it.
  const arrived = once(backend.server.server, 'upgrade')
  const socket = connect(port, '127.0.0.1')
  socket.on('error', () => {})
  socket.write('GET /elsewhere HTTP/1.1\r\nHost: localhost\r\nConnection: Upgrade\r\nUpgrade: websocket\r\n\r\n')
  const [, serverSide] = await arrived as [IncomingMessage, Socket]
  // Without a listener for `error` on this socket, `emit` would throw here.
  serverSide.emit('error', new Error('read ECONNRESET'))
  await once(socket, 'close')
})

// Both values have a `length`, as a string does, so looking at that alone wouldn't tell them
// apart. The `length` of the first can't even be turned into a number without throwing.
test.each([{ nickName: { length: { toString: 1 } } }, { nickName: [] }])('an input of the wrong kind is refused: %j', async (input) => {
  const chen = await callAs(await start(), '陈思雨')
  await expect(chen(updateUserInfo, input as object)).rejects.toThrow('请求参数有误')
})

describe('the stored world', () => {
  test('outlives a restart', async () => {
    const dataFile = join(folder, 'world.json')
    await (await callAs(await start({ dataFile }), '陈思雨'))(updateUserInfo, { nickName: '小雨' })
    await backend.close()
    const chen = await callAs(await start({ dataFile }), '陈思雨')
    expect(await chen(getUserInfo)).toMatchObject({ nickName: '小雨' })
  })

  test('lives on while it can\'t be written, and is written later', async () => {
    // Faked before the world is made, so that the timers it sets obey the test. Other timing
    // functions stay real.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
    const error = vi.spyOn(console, 'error').mockImplementation(() => {})
    const log = vi.spyOn(console, 'log').mockImplementation(() => {})
    const dataFile = join(folder, 'world.json')
    // A folder in the place of the file that is to be written makes each attempt fail.
    const obstacle = `${dataFile}.new`
    mkdirSync(obstacle)
    const world = new World(dataFile)
    world.save()
    // However many attempts fall into these 20 seconds, the failure is reported only once.
    vi.advanceTimersByTime(20_000)
    expect(error).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('无法写入'))

    rmSync(obstacle, { recursive: true })
    // Nothing calls `save` again: the change still waiting must be written by itself within 5
    // seconds.
    vi.advanceTimersByTime(5000)
    expect(existsSync(dataFile)).toBe(true)
    expect(log).toHaveBeenCalledWith(expect.stringContaining('已恢复写入'))
    world.close()
    vi.useRealTimers()
    vi.restoreAllMocks()
  })

  test('belongs to one back end at a time, and a dead one\'s lock is taken over', async () => {
    const dataFile = join(folder, 'world.json')
    // An idle process gives the lock the id of something that is really alive.
    const other = spawn(process.execPath, ['-e', 'setInterval(() => {}, 1000)'])
    writeFileSync(`${dataFile}.lock`, String(other.pid))
    await expect(startServer({ port: 0, dataFile })).rejects.toThrow('正由另一个后端')
    other.kill()
    // The process must be gone before the next start, or its lock would still count.
    await once(other, 'exit')
    await start({ dataFile })
    await backend.close()
    expect(existsSync(`${dataFile}.lock`)).toBe(false)
  })

  // The first content is sound JSON with another version number, the second breaks off in the
  // middle.
  test.each([
    ['of another version', '{"version":1,"tables":{"users":[]}}'],
    ['that is unreadable', '{"version":'],
  ])('%s is set aside with a printed line', async (_name, content) => {
    const log = vi.spyOn(console, 'log').mockImplementation(() => {})
    writeFileSync(join(folder, 'world.json'), content)
    await start({ dataFile: join(folder, 'world.json') })

    const aside = readdirSync(folder).find(name => name.endsWith('.old'))!
    expect(readFileSync(join(folder, aside), 'utf8')).toBe(content)
    expect(log).toHaveBeenCalledWith(expect.stringContaining(aside))
    // `demo` is filled only for a new world, so this shows that seeding took place after the old
    // file was set aside.
    expect(backend.demo.users.gu.nickName).toBe('顾明远')
    log.mockRestore()
  })
})

test('an upload above the limit is refused, and nothing of it stays', async () => {
  await start({ maxFileSize: 1000 })
  const { accessToken } = await signIn(backend, '陈思雨')
  async function upload(size: number, name: string) {
    const body = new FormData()
    body.append('file', new Blob([new Uint8Array(size)]), name)
    // A refusal comes with HTTP status 200 as well, so it has to be read from the JSON.
    return (await fetch(`${backend.url}/v1-zanth/im/file/upload`, { method: 'POST', headers: { accessToken }, body })).json()
  }

  expect(await upload(1001, 'large.cut')).toMatchObject({ message: '文件过大，无法上传', data: null })
  // This folder isn't the temporary one and may hold other files, so the unusual ending `.cut`
  // singles out what this upload would leave.
  expect(readdirSync(filesFolder).filter(name => name.endsWith('.cut'))).toEqual([])
  // Exactly 1000 bytes still pass; the upload above was one byte over the limit.
  const { data: url } = await upload(1000, 'small.bin')
  expect((await (await fetch(url)).arrayBuffer()).byteLength).toBe(1000)
})
