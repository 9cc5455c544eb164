/** The app's one websocket: opens it, signs in on it and keeps it alive. `app` decides whether a closed one is opened again. */

import { WS_CMD } from './commands'
import { getLoginInfo } from './login'
import { ReplyCode } from './replyCodes'

export { WS_CMD }

/** The close code for a socket that the app itself closes. */
export const CLOSED_BY_APP = 3099
/** The close code for a socket that has gone without a word. */
const GONE = 1006

interface CloseEvent { code: number }

const heartbeatInterval = 20_000
const reconnectInterval = 10_000
/** For opening, and for the answer to the sign-in or to a heartbeat. */
const longestSilence = 10_000

let socket: WebSocket | undefined
let lastAttempt = Date.now()
let reconnectTimer = 0
let heartbeatTimer = 0
let silenceTimer = 0
let hasHeard = false
/** By the phone's own clock, which runs on while the phone sleeps. */
let heardAt = 0

let handleConnect = () => {}
let handleMessage = (_cmd: number, _data: Record<string, unknown>) => {}
let handleClose = (_event: CloseEvent) => {}
export const onConnect = (callback: typeof handleConnect): void => { handleConnect = callback }
export const onMessage = (callback: typeof handleMessage): void => { handleMessage = callback }
export const onClose = (callback: typeof handleClose): void => { handleClose = callback }

/** The socket is forgotten before it is closed, so that its late events are not taken for those of the next socket. */
function dropSocket(code?: number) {
  const old = socket
  socket = undefined
  for (const timer of [reconnectTimer, heartbeatTimer, silenceTimer]) clearTimeout(timer)
  old?.close(code)
}

function loseSocket(code: number) {
  console.log('at common/wssocket: WebSocket连接关闭')
  dropSocket()
  handleClose({ code })
}

/**
 * A phone that sleeps or changes its network can lose the connection without an event: then only the missing answer tells.
 * On a slow network the answer can stand behind thousands of messages, so any frame counts as a sign of life.
 */
function awaitAnswer() {
  clearTimeout(silenceTimer)
  hasHeard = false
  silenceTimer = window.setTimeout(() => hasHeard ? awaitAnswer() : loseSocket(GONE), longestSilence)
}

/** Opens the socket unless it is open or opening. It signs in with the token that is stored by then. */
export function connect(url: string): void {
  if (socket) return
  clearTimeout(reconnectTimer)
  lastAttempt = Date.now()
  let opened: WebSocket
  try {
    opened = new WebSocket(url)
  }
  catch (error) {
    console.error('at common/wssocket: websocket连接失败，10s后重连', error)
    reconnectTimer = window.setTimeout(connect, reconnectInterval, url)
    return
  }
  socket = opened
  awaitAnswer()
  opened.onopen = () => {
    if (socket !== opened) return
    heardAt = Date.now()
    awaitAnswer()
    sendMessage(JSON.stringify({ cmd: WS_CMD.LOGIN, data: { accessToken: getLoginInfo()?.accessToken } }))
  }
  opened.onmessage = ({ data }) => { if (socket === opened) handleFrame(data) }
  opened.onclose = ({ code }) => { if (socket === opened) loseSocket(code) }
}

/** Reopens the socket, no sooner than 10 s after the last attempt. Several calls within that time lead to one attempt. */
export function reconnect(url: string): void {
  console.log('at common/wssocket: 尝试重新连接')
  if (socket) return
  clearTimeout(reconnectTimer)
  // The phone's clock may have been set back. That of `performance` would stand still while the phone sleeps.
  const sinceLast = Math.abs(Date.now() - lastAttempt)
  reconnectTimer = window.setTimeout(connect, Math.max(0, reconnectInterval - sinceLast), url)
}

/** Closes the socket, also one that is still opening, and stops its timers. */
export const close = (code: number): void => dropSocket(code)

/** Answers whether the message could be sent. */
export function sendMessage(text: string): boolean {
  const isOpen = socket?.readyState === WebSocket.OPEN
  if (isOpen) socket!.send(text)
  else console.error('at common/wssocket: 连接未打开，消息未发送')
  return isOpen
}

function sendHeartbeat() {
  clearTimeout(heartbeatTimer)
  awaitAnswer()
  sendMessage(JSON.stringify({ cmd: WS_CMD.HEARTBEAT, data: {} }))
}

/** Finds out at once whether an open socket still lives. One that has missed its heartbeats while the phone slept seldom does, so it is replaced without a wait. */
export function checkConnection(): void {
  if (socket?.readyState !== WebSocket.OPEN) return
  if (Date.now() - heardAt > heartbeatInterval + longestSilence) loseSocket(GONE)
  else sendHeartbeat()
}

function handleFrame(text: string) {
  hasHeard = true
  heardAt = Date.now()
  let frame: { cmd?: number, code?: unknown, data?: unknown }
  try {
    frame = JSON.parse(text) ?? {}
  }
  catch {
    console.error('at common/wssocket: 无法读取的消息')
    return
  }
  const { cmd, code, data } = frame
  if (cmd === WS_CMD.LOGIN) {
    sendHeartbeat()
    console.log('at common/wssocket: WebSocket登录成功')
    handleConnect()
  }
  else if (cmd === WS_CMD.HEARTBEAT) {
    clearTimeout(silenceTimer)
    clearTimeout(heartbeatTimer)
    heartbeatTimer = window.setTimeout(sendHeartbeat, heartbeatInterval)
  }
  else if (typeof cmd !== 'number' || (code !== '' && code !== ReplyCode.OK)) console.error('at common/wssocket: ws error message', cmd, code)
  else handleMessage(cmd, Object(data))
}
