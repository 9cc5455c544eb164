import { readFileSync } from 'node:fs'
import { Resvg } from '@resvg/resvg-js'
import * as plist from 'plist'
import { PNG } from 'pngjs'

/** What app.json says, written into the files of a fresh or an older native project. Each function may run again on its own result. */

export function editManifest(xml, { urlScheme, orientation, android }) {
  const uses = [
    ...android.permissions.map(name => `<uses-permission android:name="android.permission.${name}" />`),
    ...android.features.map(name => `<uses-feature android:name="${name}" />`),
  ]
  // Without this Android 11 and newer hide the camera's app, and a photo could only be chosen.
  const camera = `<queries>
        <intent>
            <action android:name="android.media.action.IMAGE_CAPTURE" />
        </intent>
    </queries>`
  const links = `<intent-filter>
                <action android:name="android.intent.action.VIEW" />
                <category android:name="android.intent.category.DEFAULT" />
                <category android:name="android.intent.category.BROWSABLE" />
                <data android:scheme="${urlScheme}" />
            </intent-filter>`
  return xml
    .replace(/\s*<uses-(permission|feature) [^>]*>/g, '')
    .replace(/\s*<intent-filter>(?:(?!<\/intent-filter>)[^])*action\.VIEW[^]*?<\/intent-filter>/g, '')
    .replace(/\s*android:(screenOrientation|windowSoftInputMode|allowBackup|dataExtractionRules)="[^"]*"/g, '')
    // The login must not get into a backup or onto another phone. Since Android 12 the way from phone to phone has rules of its own.
    .replace('<application', '$& android:allowBackup="false" android:dataExtractionRules="@xml/data_extraction_rules"')
    .replace(/(\s*)android:name="\.MainActivity"/, `$&$1android:screenOrientation="${orientation}"$1android:windowSoftInputMode="adjustResize"`)
    .replace('</activity>', `    ${links}\n        </activity>`)
    .replace('</manifest>', xml.includes('IMAGE_CAPTURE') ? '$&' : `    ${camera}\n$&`)
    .replace('</manifest>', `${uses.map(line => `    ${line}\n`).join('')}</manifest>`)
}

export function writeExtractionRules() {
  const rules = ['root', 'file', 'database', 'sharedpref', 'external'].map(domain => `        <exclude domain="${domain}" path="." />\n`).join('')
  return `<?xml version="1.0" encoding="utf-8"?>
<data-extraction-rules>
    <cloud-backup>\n${rules}    </cloud-backup>
    <device-transfer>\n${rules}    </device-transfer>
</data-extraction-rules>
`
}

export function editGradle(text, { version, android }) {
  const processors = android.processors.map(name => `'${name}'`).join(', ')
  return text
    .replace(/versionCode .*/, `versionCode ${version.code}`)
    .replace(/versionName .*/, `versionName "${version.name}"`)
    .replace(/\n.*abiFilters.*/, '')
    .replace(/\n( *)versionName .*/, `$&\n$1ndk.abiFilters ${processors}`)
}

/** The app has no dark look; without a ground of its own the opening screen of a dark phone would be black. */
export const editStyles = (xml, { background }) => xml
  .replaceAll('Theme.AppCompat.DayNight', 'Theme.AppCompat.Light')
  .replace(/\s*<item name="windowSplashScreenBackground">.*/, '')
  .replace(/(\s*)<item name="android:background">@drawable\/splash/, `$1<item name="windowSplashScreenBackground">${background}</item>$&`)

const usageKeys = {
  camera: 'NSCameraUsageDescription',
  localNetwork: 'NSLocalNetworkUsageDescription',
  microphone: 'NSMicrophoneUsageDescription',
  photoLibraryAdd: 'NSPhotoLibraryAddUsageDescription',
  photoLibrary: 'NSPhotoLibraryUsageDescription',
}

export function editInfo(xml, { id, language, urlScheme, permissionTexts }) {
  const portrait = ['UIInterfaceOrientationPortrait']
  return plist.build({
    ...plist.parse(xml),
    ...Object.fromEntries(Object.entries(permissionTexts).map(([permission, text]) => [usageKeys[permission], text])),
    CFBundleDevelopmentRegion: language,
    // The phone's own menus inside the app, such as the choice of a picture, follow this.
    CFBundleLocalizations: [language],
    CFBundleURLTypes: [{ CFBundleURLName: id, CFBundleURLSchemes: [urlScheme] }],
    UISupportedInterfaceOrientations: portrait,
    'UISupportedInterfaceOrientations~ipad': portrait,
    // Without it an iPad turns the app whatever it supports.
    UIRequiresFullScreen: true,
    UIUserInterfaceStyle: 'Light',
  })
}

/** The privacy manifest must be packed into the app. The project lists it in the same four places as Capacitor's own settings, under ids of its own. */
const addPrivacyManifest = text => text.includes('PrivacyInfo.xcprivacy')
  ? text
  : text.replace(/.*capacitor\.config\.json.*\n/g, line => line + line
      .replaceAll('capacitor.config.json', 'PrivacyInfo.xcprivacy')
      .replace('text.json', 'text.xml')
      .replace(/\b[\dA-F]{24}\b/g, id => `FACE${id.slice(4)}`))

export const editXcodeProject = (text, { version, lowestSystems }) => addPrivacyManifest(text)
  .replace(/IPHONEOS_DEPLOYMENT_TARGET = [^;]*;/g, `IPHONEOS_DEPLOYMENT_TARGET = ${lowestSystems.ios};`)
  .replace(/\s*CODE_SIGN_ENTITLEMENTS = [^;]*;/g, '')
  .replace(/(\s*)INFOPLIST_FILE = [^;]*;/g, '$&$1CODE_SIGN_ENTITLEMENTS = App/App.entitlements;')
  .replace(/MARKETING_VERSION = [^;]*;/g, `MARKETING_VERSION = ${version.name};`)
  .replace(/CURRENT_PROJECT_VERSION = [^;]*;/g, `CURRENT_PROJECT_VERSION = ${version.code};`)

/** Lets links of the deployment's domain open the app. What was added in Xcode, such as push, stays; a fresh project has no such file. */
export function editEntitlements(xml, { linkDomain }) {
  const key = 'com.apple.developer.associated-domains'
  const { [key]: domains = [], ...others } = xml ? plist.parse(xml) : {}
  const wanted = [...domains.filter(domain => !domain.startsWith('applinks:')), ...linkDomain ? [`applinks:${linkDomain}`] : []]
  return plist.build({ ...others, ...wanted.length && { [key]: wanted } })
}

/** The reasons that Apple asks for, as the plugins' pages give them. What was added in Xcode stays. */
const apiReasons = {
  // Stored values and the count on the app's icon.
  NSPrivacyAccessedAPICategoryUserDefaults: 'CA92.1',
  // Files that are written before they are shown.
  NSPrivacyAccessedAPICategoryFileTimestamp: 'C617.1',
}

export function editPrivacyManifest(xml) {
  const { NSPrivacyAccessedAPITypes: stated = [], ...others } = xml ? plist.parse(xml) : {}
  const reasons = new Map(stated.map(entry => [entry.NSPrivacyAccessedAPIType, entry.NSPrivacyAccessedAPITypeReasons]))
  for (const [type, reason] of Object.entries(apiReasons)) reasons.set(type, [...new Set([...reasons.get(type) ?? [], reason])])
  const types = [...reasons].map(([type, reasons]) => ({ NSPrivacyAccessedAPIType: type, NSPrivacyAccessedAPITypeReasons: reasons }))
  return plist.build({ ...others, NSPrivacyAccessedAPITypes: types })
}

const brand = '#3f64da'
const logo = () => readFileSync('assets/art/login/logo-icon.svg', 'utf8')

/** The icon or opening screen that takes the place of a picture of the empty project, in that picture's size. */
export function drawPicture(file, oldPicture, { background }) {
  const [width, height] = [oldPicture.readUInt32BE(16), oldPicture.readUInt32BE(20)]
  const isSplash = /splash/i.test(file)
  // Phones cut an adaptive icon down to its middle two thirds.
  const size = isSplash ? Math.min(width, height / 2) * 0.22 : width * (/foreground/.test(file) ? 0.66 : 1)
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">
    <rect width="100%" height="100%" fill="${isSplash ? background : brand}"/>
    ${logo().replace(/<svg .*?viewBox/, `<svg x="${(width - size) / 2}" y="${(height - size) / 2}" width="${size}" height="${size}" viewBox`)}
  </svg>`
  const { pixels: data } = new Resvg(svg, { font: { loadSystemFonts: false } }).render()
  // The App Store refuses an icon with an alpha channel.
  return PNG.sync.write({ width, height, data }, { colorType: 2 })
}
