import type { WebSocket } from 'ws'
import { z } from 'zod'
import { WS_CMD } from '@/common/commands'
import { MINUTE } from '@/common/date'
import { Refusal } from './answers.ts'
import { completeAddresses } from './ownFiles.ts'
import { readInput } from './read.ts'
import type { Sessions } from './sessions.ts'

/** One signed-in socket. It stays the same object until it closes, so it can be a key of a map. */
export class Connection {
  constructor(readonly socket: WebSocket, private readonly host: string | undefined, readonly userId: number, readonly sessionId: number) {}

  send(cmd: number, data: unknown): void {
    this.socket.send(completeAddresses(JSON.stringify({ cmd, code: 1000, data }), this.host))
  }
}

const frameReader = z.object({ cmd: z.int(), data: z.unknown().optional() })
const loginReader = z.object({ accessToken: z.string() })

/** The app gives a sign of life at least once a minute. A phone whose battery or network is gone can't say goodbye, and would keep its locks on a contract. */
const longestSilence = 2 * MINUTE

const CloseCode = { NOT_SIGNED_IN: 3000, LOGIN_ENDED: 3001 } as const

/** The open sockets. Frames reach each in the order in which they are sent. */
export class Hub {
  private readonly connections = new Set<Connection>()
  private readonly frameHandlers = new Map<number, (from: Connection, data: unknown) => void>()
  private readonly closeHandlers: ((closed: Connection) => void)[] = []
  private readonly presenceHandlers: ((userId: number, isOnline: boolean) => void)[] = []

  constructor(private readonly sessions: Sessions) {}

  /** Handles the frames of one command, with a reader for each field as in `api.answer`. A frame that is refused is dropped. */
  onFrame<Readers extends z.ZodRawShape>(cmd: number, readers: Readers, handler: (from: Connection, data: z.output<z.ZodObject<Readers>>) => void): void {
    const reader = z.object(readers)
    this.frameHandlers.set(cmd, (from, data) => handler(from, readInput(reader, data)))
  }

  /** Runs once for each connection that ends, for whatever reason. */
  onClose(handler: (closed: Connection) => void): void {
    this.closeHandlers.push(handler)
  }

  /** Runs when a person's first connection opens and when the last one ends. */
  onPresence(handler: (userId: number, isOnline: boolean) => void): void {
    this.presenceHandlers.push(handler)
  }

  isOnline = (userId: number): boolean => [...this.connections].some(connection => connection.userId === userId)

  /** Sends a frame to all devices of a person. */
  send(userId: number, cmd: number, data: unknown): void {
    for (const connection of this.connections) if (connection.userId === userId) connection.send(cmd, data)
  }

  /** Sends a frame only to the device that holds this login. */
  sendToSession(sessionId: number, cmd: number, data: unknown): void {
    for (const connection of this.connections) if (connection.sessionId === sessionId) connection.send(cmd, data)
  }

  /** Closes the sockets of ended logins. With a command, their devices are first told why. */
  end(sessionIds: number[], cmd?: number, data: object = {}): void {
    for (const connection of this.connections) {
      if (!sessionIds.includes(connection.sessionId)) continue
      if (cmd !== undefined) connection.send(cmd, data)
      connection.socket.close(CloseCode.LOGIN_ENDED)
      this.remove(connection)
    }
  }

  /** `host` is the one that the phone calls. */
  accept(socket: WebSocket, host?: string): void {
    let connection: Connection | undefined

    const receive = ({ cmd, data }: z.output<typeof frameReader>) => {
      if (cmd === WS_CMD.LOGIN) {
        if (connection) this.remove(connection)
        connection = this.signIn(socket, host, data)
      }
      else if (!connection || !this.connections.has(connection)) socket.close(CloseCode.NOT_SIGNED_IN)
      else if (cmd === WS_CMD.HEARTBEAT) connection.send(cmd, {})
      else this.frameHandlers.get(cmd)?.(connection, data)
    }

    const silence = setTimeout(() => socket.terminate(), longestSilence)
    socket.on('message', (text) => {
      silence.refresh()
      try {
        receive(readInput(frameReader, JSON.parse(String(text))))
      }
      catch (error) {
        if (!(error instanceof Refusal)) console.error('无法处理的消息', error)
      }
    })
    socket.on('close', () => {
      clearTimeout(silence)
      if (connection) this.remove(connection)
    })
    socket.on('error', () => socket.terminate())
  }

  private signIn(socket: WebSocket, host: string | undefined, login: unknown): Connection | undefined {
    const session = this.sessions.find(loginReader.safeParse(login).data?.accessToken)
    if (!session || session.expires < Date.now()) return void socket.close(CloseCode.NOT_SIGNED_IN)
    const connection = new Connection(socket, host, session.userId, session.id)
    const wasOnline = this.isOnline(session.userId)
    this.connections.add(connection)
    connection.send(WS_CMD.LOGIN, {})
    if (!wasOnline) this.tellPresence(session.userId, true)
    return connection
  }

  private remove(connection: Connection) {
    if (!this.connections.delete(connection)) return
    for (const handler of this.closeHandlers) handler(connection)
    if (!this.isOnline(connection.userId)) this.tellPresence(connection.userId, false)
  }

  private tellPresence(userId: number, isOnline: boolean) {
    for (const handler of this.presenceHandlers) handler(userId, isOnline)
  }
}
