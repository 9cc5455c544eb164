import { reactive } from 'vue'
import { pullGroupMessages, pullPrivateMessages } from '@/api/message'
import { getLastVersion, removeCid, reportCid } from '@/api/system'
import { pullSystemMessages } from '@/api/notice'
import { appConfig } from '@/common/config'
import { logFault, tellRefusal } from '@/common/failures'
import { isSame } from '@/common/isSame'
import { getLoginInfo, getUserId, removeLoginInfo } from '@/common/login'
import { LOGIN_OVER, refreshToken } from '@/common/renewLogin'
import { onLoginRefused } from '@/common/request'
import { checkConnection, close, CLOSED_BY_APP, connect, onClose, onConnect, onMessage, reconnect } from '@/common/wssocket'
import { sendEvent } from '@/platform/events'
import { relaunch, renewTopPage, topPage } from '@/platform/navigation'
import { watchNetwork } from '@/platform/network'
import { clearNotifications, getClientId, hasPush, onNotificationClick } from '@/platform/push'
import { closeSplash, setAppBadge } from '@/platform/runtime'
import { getSystemInfo, systemName } from '@/platform/system'
import { whenStoredElsewhere } from '@/platform/tabs'
import { dropQuestions, hideLoading, showToast } from '@/platform/feedback'
import { badge } from '@/store/badge'
import { chatTypes, type ChatType } from '@/store/chat'
import { chatStore } from '@/store/chatStore'
import { configStore } from '@/store/configStore'
import { friendStore } from '@/store/friendStore'
import { groupStore } from '@/store/groupStore'
import { recall } from '@/store/loadOrRecall'
import { reportReading } from '@/store/reading'
import { forgetPrivateRecords } from '@/store/privateRecords'
import { ACCOUNT_CLOSED, userStore } from '@/store/userStore'
import { handleFrame, leaveLostContract, removeDeadChats } from './frames'
import { keepOpenedLink } from './launchLinks'
import { openNotification } from './notifications'

/** For each kind of message, the call that asks for those after a cursor. */
const pulls: Record<ChatType, (cursor: number) => Promise<void>> = {
  PRIVATE: minId => pullPrivateMessages({ minId }),
  GROUP: minId => pullGroupMessages({ minId }),
  SYSTEM: minSeqNo => pullSystemMessages({ minSeqNo }),
}

/** Changes with every sign-in, every sign-out and every lost connection. Asynchronous work compares it to find out whether it is still wanted. */
let connection = 0

const retryDelay = 5000
/** Each ends the wait of a step that is about to be tried again. */
const waiting = new Set<() => void>()
const nextChance = () => new Promise<void>((resolve) => {
  const tryAgain = () => {
    waiting.delete(tryAgain)
    resolve()
  }
  waiting.add(tryAgain)
  setTimeout(tryAgain, retryDelay)
})

/**
 * Runs the steps that bring the signed-in state up to date, and repeats each until it has succeeded.
 * This is the one rule of what ends a login: the back end has refused it or closed the account. A lost answer never does.
 * Resolves with false if the login or the connection has ended meanwhile.
 */
async function complete(...steps: (() => Promise<unknown>)[]): Promise<boolean> {
  const own = connection

  async function repeatUntilDone(step: () => Promise<unknown>): Promise<void> {
    let isTold = false
    while (own === connection) {
      try {
        await step()
        return
      }
      catch (reason) {
        if (own !== connection) return
        if (reason === LOGIN_OVER || reason === ACCOUNT_CLOSED) return app.end(reason as typeof LOGIN_OVER)
        // The user is told of a refusal once, and not every few seconds.
        if (isTold) logFault(reason)
        else tellRefusal(reason)
        isTold = true
        await nextChance()
      }
    }
  }

  await Promise.all(steps.map(repeatUntilDone))
  return own === connection
}

/** Starts, keeps and ends the signed-in state. */
export const app = reactive({
  /** A signed-in start has completed. */
  isInit: false,
  /** True after a sign-out; it keeps the socket from reconnecting. */
  isExit: false,
  reconnecting: false,
  isPushModule: hasPush,
  /** Set while the user takes a step that ends his login: what he is told once it has ended. */
  farewell: undefined as string | undefined,

  /** The start with a stored login. */
  onLaunch(): void {
    void app.resume()
  },

  /** Shows what the device holds, refreshes the stored login's token, then runs the signed-in start. */
  async resume(): Promise<void> {
    const recalled = app.recallStore()
    if (!await complete(refreshToken)) return
    console.log('at app: token刷新成功')
    closeSplash()
    // What is stored must not replace what has just been loaded.
    await recalled
    const isStarted = await app.init()
    if (isStarted && topPage()?.path === 'pages/login/login') await relaunch('pages/home/index')
  },

  onHide(): void {
    void badge.refreshChatBadge()
  },

  /** The signed-in start. Resolves with true once it has succeeded, and with false if the login has ended before. */
  async init(): Promise<boolean> {
    connection++
    app.reconnecting = app.isExit = false
    close(CLOSED_BY_APP)
    if (!await app.loadStore()) return false
    app.initWebSocket()
    app.reportCid().catch(reason => console.error('at app: reportCid', reason))
    app.initPushListener()
    app.isInit = true
    return true
  },

  /** The chats, the people and the groups stored on the device are there without a network. */
  async recallStore(): Promise<void> {
    userStore.recallUser()
    await chatStore.loadChat()
    await Promise.all([friendStore.loadFriend(recall), groupStore.loadGroup(recall)])
  },

  async loadStore(): Promise<boolean> {
    if (!await complete(userStore.loadUser)) return false
    await chatStore.loadChat()
    if (!await complete(friendStore.loadFriend, groupStore.loadGroup, configStore.loadConfig)) return false
    removeDeadChats()
    return true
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
      void app.reconnectWs()
    })
    connect(appConfig.WS_URL)
  },

  async pullMissedMessages(): Promise<void> {
    // Someone may have changed a name or picture meanwhile.
    friendStore.friends.forEach(chatStore.updateChatFromFriend)
    groupStore.groups.forEach(chatStore.updateChatFromGroup)
    reportReading()
    await complete(...chatTypes.map(type => () => app.pullOfflineMessage(type)))
  },

  /** The missed messages come by socket; the reply itself isn't used. */
  async pullOfflineMessage(type: ChatType): Promise<void> {
    const own = connection
    chatStore.setLoading(type, true)
    try {
      await chatStore.runPull(type, pulls[type])
    }
    finally {
      if (own === connection) chatStore.setLoading(type, false)
    }
  },

  async reconnectWs(): Promise<void> {
    console.log('at app: reconnectWs', app.isExit)
    if (app.isExit) return
    connection++
    app.reconnecting = true
    // The server may have dropped a socket that still looks open here.
    close(CLOSED_BY_APP)
    chatStore.fallBehind()
    if (!await complete(userStore.loadUser)) return
    app.farewell = undefined
    reconnect(appConfig.WS_URL)
  },

  async onReconnectWs(): Promise<void> {
    app.reconnecting = false
    if (!await complete(friendStore.loadFriend, groupStore.loadGroup)) return
    removeDeadChats()
    leaveLostContract()
    await app.pullMissedMessages()
    renewTopPage()
  },

  /** The network or the user is back: what waits is tried again at once, and a connection that has died unnoticed is found. */
  handleReturn(): void {
    for (const tryAgain of waiting) tryAgain()
    checkConnection()
  },

  /** Closes the socket for the rest of this login. */
  disconnect(): void {
    app.isExit = true
    app.isInit = app.reconnecting = false
    connection++
    close(CLOSED_BY_APP)
  },

  /** The back end has ended the login. Whoever signs out himself isn't told so. */
  end({ message }: { message: string } = LOGIN_OVER): void {
    if (getLoginInfo() && !app.isExit) {
      if (app.farewell === undefined) keepOpenedLink()
      const text = app.farewell ?? message
      if (text) showToast(text)
    }
    app.exit()
  },

  /** Signs the user out: closes the socket, stops the timers and clears the user's data. Every sign-out goes through here. */
  exit(): void {
    console.log('at app: exit')
    const isOut = !getLoginInfo() && topPage()?.path === 'pages/login/login'
    // A late refusal can bring him here once more, when he is being told why he was signed out.
    if (getLoginInfo() || !app.isExit) dropQuestions()
    app.disconnect()
    app.farewell = undefined
    removeLoginInfo()
    forgetPrivateRecords()
    hideLoading()
    if (!isOut) void relaunch('pages/login/login')
    app.unloadStore()
    setAppBadge(0)
  },

  /** Ties the device to the user for push notifications. */
  async reportCid(): Promise<void> {
    while (app.isPushModule && !app.isExit) {
      const cid = await getClientId()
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
})

// From now on a refused login ends at once, before the caller of the refused call goes on.
onLoginRefused(() => app.end())
watchNetwork(app.handleReturn)
// In another tab of the browser somebody else may have signed in. He must not read on here in what isn't his, nor write in it.
whenStoredElsewhere(() => {
  const [userId, shownId] = [getUserId(), userStore.userInfo.id]
  if (userId && shownId && !isSame(userId, shownId)) location.reload()
})
