/** `npm run phone android` or `ios`: builds the app and makes its native project, ready for Android Studio or Xcode. */
import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { installPackages, run } from './install.js'

const [system] = process.argv.slice(2)
if (!['android', 'ios'].includes(system)) {
  console.error('用法：npm run phone android 或 npm run phone ios')
  process.exit(1)
}

installPackages()
const { loadEnv } = await import('vite')
const files = await import('./nativeFiles.js')
const settings = loadEnv('production', '.', ['VITE_', 'IOS_'])
const { dependencies } = JSON.parse(readFileSync('package.json', 'utf8'))
const app = { ...JSON.parse(readFileSync('app.json', 'utf8')), linkDomain: settings.IOS_LINK_DOMAIN }

if (!settings.VITE_BASE_URL) console.warn('注意：没有设置 VITE_BASE_URL，手机上的应用将找不到后端')
console.log('正在构建应用……')
// `npm start` may be serving the usual folder, and its app has a back end of its own.
const webDir = '.cache/phone'
run('vite', ['build', '--logLevel', 'warn', '--outDir', webDir])

writeFileSync('capacitor.config.json', JSON.stringify({
  appId: app.id,
  appName: app.name,
  webDir,
  backgroundColor: app.background,
  zoomEnabled: true,
  // This plugin names the system's private addresses, for which Apple refuses an app.
  ios: { includePlugins: Object.keys(dependencies).filter(name => name !== 'capacitor-native-settings') },
  // The bridge would log all that it carries, the login too.
  loggingBehavior: 'none',
  plugins: {
    SplashScreen: { launchAutoHide: false },
    // Pages reach under the phone's bars; known early, they don't jump at the start.
    SystemBars: { style: 'LIGHT', initialViewportFitValueHint: 'cover' },
    // Pages shrink above the keyboard.
    Keyboard: { resize: 'native' },
  },
}, null, 2))
// Capacitor's command needs a newer Node than the app.
run('npx', ['--yes', '--loglevel=error', '--package=node@24', '--package=@capacitor/cli@8.6.2', 'capacitor', existsSync(system) ? 'sync' : 'add', system])

const edits = {
  android: {
    'app/src/main/AndroidManifest.xml': files.editManifest,
    'app/src/main/res/xml/data_extraction_rules.xml': files.writeExtractionRules,
    'app/src/main/res/values/styles.xml': files.editStyles,
    'app/build.gradle': files.editGradle,
  },
  ios: {
    'App/App/Info.plist': files.editInfo,
    'App/App/App.entitlements': files.editEntitlements,
    'App/App/PrivacyInfo.xcprivacy': files.editPrivacyManifest,
    'App/App.xcodeproj/project.pbxproj': files.editXcodeProject,
  },
}
for (const [name, edit] of Object.entries(edits[system])) {
  const file = join(system, name)
  writeFileSync(file, edit(existsSync(file) ? readFileSync(file, 'utf8') : '', app))
}

const pictures = join(system, { android: 'app/src/main/res', ios: 'App/App/Assets.xcassets' }[system])
for (const name of readdirSync(pictures, { recursive: true }).filter(name => name.endsWith('.png'))) {
  const file = join(pictures, name)
  writeFileSync(file, files.drawPicture(name, readFileSync(file), app))
}
console.log(`\n${system}/ 已就绪，请用 ${system === 'ios' ? 'Xcode' : 'Android Studio'} 打开`)
