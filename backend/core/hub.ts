import type { WebSocket } from 'ws'
import { WS_CMD } from '@/common/commands'
import type { Sessions } from './sessions.ts'

interface Connection { socket: WebSocket, userId: number, sessionId: number }
type FrameHandler = (userId: number, data: any) => void

/** The open sockets. Frames reach each in the order in which they are sent. */
export class Hub {
  private readonly connections = new Set<Connection>()
  private readonly handlers = new Map<number, FrameHandler>()
  private handlePresence = (_userId: number, _isOnline: boolean) => {}

  constructor(private readonly sessions: Sessions) {}

  /** What happens with the frames of a command that the app sends. */
  on(cmd: number, handler: FrameHandler): void {
    this.handlers.set(cmd, handler)
  }

  onPresence(handler: typeof this.handlePresence): void {
    this.handlePresence = handler
  }

  isOnline = (userId: number): boolean => [...this.connections].some(connection => connection.userId === userId)

  accept(socket: WebSocket): void {
    let connection: Connection | undefined
    const receive = ({ cmd, data }: { cmd?: number, data?: any }) => {
      if (cmd === WS_CMD.LOGIN) {
        const session = this.sessions.find(data?.accessToken)
        if (!session || session.expires < Date.now()) return socket.close(3000)
        const wasOnline = this.isOnline(session.userId)
        if (connection) this.connections.delete(connection)
        connection = { socket, userId: session.userId, sessionId: session.id }
        this.connections.add(connection)
        socket.send(JSON.stringify({ cmd, data: {} }))
        if (!wasOnline) this.handlePresence(session.userId, true)
      }
      else if (!connection) socket.close(3000)
      else if (cmd === WS_CMD.HEARTBEAT) socket.send(JSON.stringify({ cmd, data: {} }))
      else this.handlers.get(cmd!)?.(connection.userId, data)
    }
    socket.on('message', (text) => {
      try {
        receive(JSON.parse(String(text)))
      }
      catch (error) {
        console.error('无法处理的消息', error)
      }
    })
    socket.on('close', () => {
      if (!connection) return
      this.connections.delete(connection)
      if (!this.isOnline(connection.userId)) this.handlePresence(connection.userId, false)
    })
    socket.on('error', () => socket.terminate())
  }

  send(userId: number, cmd: number, data: unknown): void {
    const text = JSON.stringify({ cmd, code: 1000, data })
    for (const connection of this.connections) if (connection.userId === userId) connection.socket.send(text)
  }

  /** Tells the devices of ended logins, and lets go of them. */
  end(sessionIds: number[], cmd: number): void {
    for (const { socket, sessionId } of this.connections) {
      if (!sessionIds.includes(sessionId)) continue
      socket.send(JSON.stringify({ cmd, code: 1000, data: {} }))
      socket.close(3001)
    }
  }
}
