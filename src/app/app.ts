import { getLastVersion, removeCid, reportCid } from '@/api/system'
import { pullGroupMessages, pullPrivateMessages } from '@/api/im'
import { pullSystemMessages } from '@/api/notice'
import type { Call } from '@/common/call'
import { appConfig } from '@/common/config'
import { getLoginInfo, removeLoginInfo } from '@/common/login'
import { ReplyCode } from '@/common/replyCodes'
import { isUnanswered, onLoginRefused, refreshToken, tellFailure, tellRefusal, type Envelope } from '@/common/request'
import { close, CLOSED_BY_APP, connect, onClose, onConnect, onMessage, reconnect } from '@/common/wssocket'
import { sendEvent } from '@/platform/events'
import { relaunch, topPage } from '@/platform/navigation'
import { clearNotifications, getClientId, hasPush, onNotificationClick } from '@/platform/push'
import { closeSplash, setAppBadge } from '@/platform/runtime'
import { getSystemInfo, systemName } from '@/platform/system'
import { hideLoading, showToast } from '@/platform/feedback'
import { badge } from '@/store/badge'
import type { ChatType } from '@/store/chat'
import { chatStore } from '@/store/chatStore'
import { configStore } from '@/store/configStore'
import { friendStore } from '@/store/friendStore'
import { groupStore } from '@/store/groupStore'
import { reportReading } from '@/store/reading'
import { forgetPrivateRecords } from '@/store/privateRecords'
import { ACCOUNT_CLOSED, userStore } from '@/store/userStore'
import { handleFrame, removeDeadChats } from './frames'
import { openNotification } from './notifications'

/** For each kind of message: its loading flag, and the call that asks for those after a cursor. */
const pulls = {
  PRIVATE: { setLoading: chatStore.setLoadingPrivateMsg, ask: (minId, isQuiet) => send(pullPrivateMessages, isQuiet)({ minId }) },
  GROUP: { setLoading: chatStore.setLoadingGroupMsg, ask: (minId, isQuiet) => send(pullGroupMessages, isQuiet)({ minId }) },
  SYSTEM: { setLoading: chatStore.setLoadingSystemMsg, ask: (minSeqNo, isQuiet) => send(pullSystemMessages, isQuiet)({ minSeqNo }) },
} satisfies Record<ChatType, { setLoading: (isLoading: boolean) => void, ask: (cursor: number, isQuiet: boolean) => Promise<void> }>
const send = <Input>(pull: Call<Input, void>, isQuiet: boolean) => isQuiet ? pull.quietly : pull

/** Changes with every sign-in and sign-out. Asynchronous work compares it to find out whether its login is still the current one. */
let loginNumber = 0
let retryTimer = 0
const retryDelay = 5000

function giveUp(reason: unknown) {
  if (reason === ACCOUNT_CLOSED) showToast(ACCOUNT_CLOSED.message)
  else tellFailure(reason)
  app.exit()
}

/** Starts, keeps and ends the signed-in state. */
export const app = {
  /** A signed-in start has completed. */
  isInit: false,
  /** True after a sign-out; it keeps the socket from reconnecting. */
  isExit: false,
  reconnecting: false,
  isPushModule: hasPush,

  /** The start with a stored login. */
  onLaunch(): void {
    // The chats stored on the device are shown without waiting for the network.
    void chatStore.loadChat()
    void app.resume()
  },

  /** Refreshes the stored login's token, then runs the signed-in start. */
  async resume(): Promise<void> {
    const login = loginNumber
    try {
      await refreshToken()
    }
    catch (reason) {
      console.log('at app: token刷新失败')
      if (login !== loginNumber) return
      if ((reason as Envelope).code === ReplyCode.LOGIN_REFUSED) return app.exit()
      tellRefusal(reason)
      tellFailure(reason)
      return void relaunch('pages/login/login')
    }
    console.log('at app: token刷新成功')
    closeSplash()
    const isStarted = await app.init()
    // A browser reloads on the page that it showed last, which is the sign-in page if the last start had no network.
    if (isStarted && topPage()?.path === 'pages/login/login') await relaunch('pages/home/index')
  },

  onHide(): void {
    void badge.refreshChatBadge()
  },

  /** The signed-in start. Resolves with whether it succeeded. */
  async init(): Promise<boolean> {
    const login = ++loginNumber
    app.reconnecting = app.isExit = false
    close(CLOSED_BY_APP)
    try {
      await app.loadStore()
    }
    catch (reason) {
      console.error('at app: init', reason)
      if (login === loginNumber) giveUp(reason)
      return false
    }
    if (login !== loginNumber) return false
    app.initWebSocket()
    app.reportCid().catch(reason => console.error('at app: reportCid', reason))
    app.initPushListener()
    app.isInit = true
    return true
  },

  async loadStore(): Promise<void> {
    await userStore.loadUser()
    await Promise.all([friendStore.loadFriend(), groupStore.loadGroup(), chatStore.loadChat(), configStore.loadConfig()])
    removeDeadChats()
  },

  unloadStore(): void {
    for (const store of [friendStore, groupStore, chatStore, userStore]) store.clear()
  },

  initWebSocket(): void {
    onConnect(() => {
      void (app.reconnecting ? app.onReconnectWs() : app.pullMissedMessages())
      sendEvent('SOCKET_SIGNED_IN')
    })
    onMessage((cmd, data) => handleFrame(cmd, data, app))
    onClose(({ code }) => {
      console.log('at app: ws断开', code)
      app.reconnectWs()
    })
    connect(appConfig.WS_URL)
  },

  async pullMissedMessages(): Promise<void> {
    // Someone may have changed a name or picture meanwhile.
    friendStore.friends.forEach(chatStore.updateChatFromFriend)
    groupStore.groups.forEach(chatStore.updateChatFromGroup)
    reportReading()
    await Promise.all((Object.keys(pulls) as ChatType[]).map(type => app.pullOfflineMessage(type)))
  },

  /** The missed messages come by socket; the reply itself isn't used. A refused pull is asked again, or they would be missing for good. */
  async pullOfflineMessage(type: ChatType, isRepeated = false): Promise<void> {
    const { setLoading, ask } = pulls[type]
    const login = loginNumber
    setLoading(true)
    try {
      await chatStore.runPull(type, cursor => ask(cursor, isRepeated))
    }
    catch {
      setTimeout(() => { if (login === loginNumber && !app.reconnecting) void app.pullOfflineMessage(type, true) }, retryDelay)
    }
    finally {
      if (login === loginNumber) setLoading(false)
    }
  },

  reconnectWs(): void {
    console.log('at app: reconnectWs', app.isExit)
    if (app.isExit) return
    const login = loginNumber
    app.reconnecting = true
    // The server may have dropped a socket that still looks open here.
    close(CLOSED_BY_APP)
    chatStore.fallBehind()
    clearTimeout(retryTimer)
    userStore.loadUser().then(
      () => { if (login === loginNumber) reconnect(appConfig.WS_URL) },
      () => { if (login === loginNumber) retryTimer = window.setTimeout(app.reconnectWs, retryDelay) },
    )
  },

  async onReconnectWs(): Promise<void> {
    const login = loginNumber
    app.reconnecting = false
    try {
      await Promise.all([friendStore.loadFriend(), groupStore.loadGroup()])
    }
    catch (reason) {
      console.error('at app: onReconnectWs', reason)
      if (login !== loginNumber) return
      if (!isUnanswered(reason)) return giveUp(reason)
      // If the socket has closed again meanwhile, the next reconnection loads the lists.
      if (!app.reconnecting) retryTimer = window.setTimeout(app.onReconnectWs, retryDelay)
      return
    }
    if (login !== loginNumber) return
    removeDeadChats()
    await app.pullMissedMessages()
  },

  /** Closes the socket for the rest of this login. */
  disconnect(): void {
    app.isExit = true
    app.isInit = app.reconnecting = false
    loginNumber++
    clearTimeout(retryTimer)
    close(CLOSED_BY_APP)
  },

  /** Signs the user out: closes the socket, stops the timers and clears the user's data. Every sign-out goes through here. */
  exit(): void {
    console.log('at app: exit')
    const isOut = !getLoginInfo() && topPage()?.path === 'pages/login/login'
    app.disconnect()
    removeLoginInfo()
    forgetPrivateRecords()
    hideLoading()
    if (!isOut) void relaunch('pages/login/login')
    app.unloadStore()
    setAppBadge(0)
  },

  /** Ties the device to the user for push notifications. */
  async reportCid(): Promise<void> {
    const login = loginNumber
    while (app.isPushModule && login === loginNumber) {
      const cid = await getClientId()
      if (login !== loginNumber) return
      if (cid && cid !== 'null') {
        await reportCid({ cid }).catch(() => {})
        return
      }
      await new Promise(resolve => setTimeout(resolve, 1000))
    }
  },

  async removeCid(): Promise<void> {
    if (app.isPushModule) await removeCid()
  },

  initPushListener(): void {
    if (app.isPushModule) void clearNotifications()
    onNotificationClick(data => openNotification(data, app))
  },

  /** Asks whether a newer version exists, and keeps its download address. */
  async _getAppVersion(): Promise<void> {
    const version = await getLastVersion({ versionNo: getSystemInfo().appVersion, platform: systemName })
    configStore.setAppVersion(version)
    if (version.url) appConfig[systemName === 'ios' ? 'IOS_DOWNLOAD_URL' : 'ANDROID_DOWNLOAD_URL'] = version.url
  },
}

// From now on a refused login ends at once, before the caller of the refused call goes on.
onLoginRefused(app.exit)
