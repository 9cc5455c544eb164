import type { Page } from '@playwright/test'

interface Start {
  /** The link that has opened the app. */
  launchUrl: string
  /** What the phone has kept for the app. */
  kept: Record<string, string>
}

/** Plays the native side of the Android package. `tell` sends an event of its plugin `App`; `getCalls` gives what the app has called. */
export async function playNativeSide(phone: Page, start: Start) {
  await phone.addInitScript(({ launchUrl, kept }) => {
    type Options = Record<string, string>
    const plugins: Record<string, Record<string, (options: Options) => unknown>> = {
      App: { getLaunchUrl: () => ({ url: launchUrl }), exitApp: () => {} },
      Badge: { set: () => {} },
      Media: { getAlbums: () => ({ albums: [{ name: '沃垣汇', identifier: 'ours' }] }), savePhoto: () => {} },
      Preferences: { keys: () => ({ keys: Object.keys(kept) }), get: ({ key }) => ({ value: kept[key!] }), set: () => {}, remove: () => {} },
      SplashScreen: { hide: () => {} },
    }
    const calls: { name: string, options: Options }[] = []
    const listeners: Record<string, (data: object) => void> = {}
    const Capacitor = {
      isNativePlatform: () => true,
      getPlatform: () => 'android',
      Plugins: {},
      PluginHeaders: Object.entries(plugins).map(([name, methods]) => {
        const promises = Object.keys(methods).map(name => ({ name, rtype: 'promise' }))
        return { name, methods: [...promises, { name: 'addListener', rtype: 'callback' }] }
      }),
      nativePromise: async (plugin: string, method: string, options: Options) => {
        calls.push({ name: `${plugin}.${method}`, options })
        return plugins[plugin]![method]!(options)
      },
      nativeCallback: async (_plugin: string, _method: string, { eventName }: Options, listener: () => void) => { listeners[eventName!] = listener },
    }
    Object.assign(window, { androidBridge: {}, Capacitor, calls, listeners })
  }, start)
  return {
    tell: (event: string, data = {}) => phone.evaluate(([event, data]) => Reflect.get(window, 'listeners')[event](data), [event, data] as const),
    getCalls: (name: string): Promise<Record<string, string>[]> =>
      phone.evaluate(name => Reflect.get(window, 'calls').filter((call: { name: string }) => call.name === name).map(({ options }: { options: object }) => options), name),
  }
}
