import description from '../../app.json' with { type: 'json' }

export type SystemName = 'ios' | 'android'

/** In a browser `?system=ios` or `?system=android` before the `#` names the system to play. */
function nameSystem(): SystemName {
  const asked = new URLSearchParams(location.search).get('system')
  if (asked === 'ios' || asked === 'android') return asked
  return /iPhone|iPad|iPod/.test(navigator.userAgent) ? 'ios' : 'android'
}

export const systemName = nameSystem()

/** What the phone says of itself, lengths in px. */
export const getSystemInfo = () => ({
  platform: systemName,
  osName: systemName,
  appVersion: description.version.name,
  screenWidth: screen.width,
  screenHeight: screen.height,
  windowWidth: document.getElementById('app')?.clientWidth || innerWidth,
  windowHeight: innerHeight,
})
