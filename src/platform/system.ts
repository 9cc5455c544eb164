export type SystemName = 'ios' | 'android'

/** Capacitor puts this object on the window before the app starts; a browser has none. */
interface Package { isNativePlatform: () => boolean, getPlatform: () => string, Plugins: Record<string, unknown> }
const { Capacitor } = window as { Capacitor?: Package }
export const isPhone = Capacitor?.isNativePlatform() ?? false

/** An optional service comes as a plugin that a deployment adds to its package. */
export const findPlugin = <Plugin>(name: string): Plugin | undefined => Capacitor?.Plugins[name] as Plugin | undefined

/** In a browser `?system=ios` or `?system=android` before the `#` names the system to play. */
const named = isPhone ? Capacitor!.getPlatform() : new URLSearchParams(location.search).get('system')
/** False in a browser that simulates no particular system. */
export const isSystemNamed = named === 'ios' || named === 'android'
export const systemName = findSystem()

function findSystem(): SystemName {
  if (named === 'ios' || named === 'android') return named
  return /iPhone|iPad|iPod/.test(navigator.userAgent) ? 'ios' : 'android'
}

/** What the phone says of itself, lengths in px. */
export const getSystemInfo = () => ({
  platform: systemName,
  osName: systemName,
  appVersion: import.meta.env.VERSION,
  screenWidth: screen.width,
  screenHeight: screen.height,
  windowWidth: document.getElementById('app')?.clientWidth || innerWidth,
  windowHeight: innerHeight,
})
