// @vitest-environment node
import { parse } from 'plist'
import { expect, test } from 'vitest'
import app from '../app.json'
import { drawPicture, editEntitlements, editGradle, editInfo, editManifest, editPrivacyManifest, editXcodeProject } from './nativeFiles.js'

const all = (text: string, pattern: RegExp) => [...text.matchAll(pattern)].map(found => found[1])

/** A project is edited again whenever it is brought up to date. */
const twice = (edit: (text: string, description: typeof app) => string, text: string) => {
  const edited = edit(text, app)
  expect(edit(edited, app).replace(/\s+/g, ' ')).toBe(edited.replace(/\s+/g, ' '))
  return edited
}

test('Android gets the permissions, features and links', () => {
  const manifest = twice(editManifest, `<manifest>
    <application
        android:allowBackup="true"
        android:label="@string/app_name">
        <activity
            android:name=".MainActivity"
            android:exported="true">
            <intent-filter>
                <action android:name="android.intent.action.MAIN" />
            </intent-filter>
        </activity>
    </application>
    <uses-permission android:name="android.permission.INTERNET" />
</manifest>`)
  expect(all(manifest, /uses-permission android:name="android\.permission\.(\w+)"/g)).toEqual(app.android.permissions)
  expect(all(manifest, /uses-feature android:name="(.+?)"/g)).toEqual(app.android.features)
  expect(all(manifest, /android:scheme="(.+?)"/g)).toEqual(['woyuan'])
  expect(all(manifest, /<action android:name="android\.intent\.action\.(\w+)"/g)).toEqual(['MAIN', 'VIEW'])
  expect(all(manifest, /<queries>\s*<intent>\s*<action android:name="(.+?)"/g)).toEqual(['android.media.action.IMAGE_CAPTURE'])
  expect(manifest).toContain('android:screenOrientation="portrait"')
  expect(all(manifest, /android:allowBackup="(\w+)"/g)).toEqual(['false'])
})

test('iOS gets the texts, the links and one direction', () => {
  const info = parse(twice(editInfo, `<?xml version="1.0" encoding="UTF-8"?><plist version="1.0"><dict>
    <key>CFBundleDisplayName</key><string>沃垣汇</string>
    <key>UISupportedInterfaceOrientations</key><array><string>UIInterfaceOrientationLandscapeLeft</string></array>
  </dict></plist>`)) as Record<string, unknown>
  expect(info).toMatchObject({
    CFBundleDisplayName: '沃垣汇',
    CFBundleURLTypes: [{ CFBundleURLSchemes: ['woyuan'] }],
    UISupportedInterfaceOrientations: ['UIInterfaceOrientationPortrait'],
    NSCameraUsageDescription: '请允许使用摄像头，用以拍摄头像或扫描二维码',
    NSMicrophoneUsageDescription: '请允许使用麦克风，用以发送语音讯息',
  })
  const texts = Object.entries(info).filter(([key]) => key.endsWith('UsageDescription')).map(([, text]) => text)
  expect(texts.sort()).toEqual(Object.values(app.permissionTexts).sort())
})

test('both get the version', () => {
  const gradle = twice(editGradle, 'defaultConfig {\n    versionCode 1\n    versionName "1.0"\n}')
  expect(gradle).toMatch(/versionCode 31\n\s+versionName "0\.70\.1"\n\s+ndk\.abiFilters 'armeabi-v7a', 'arm64-v8a', 'x86'\n}/)
  expect(twice(editXcodeProject, 'MARKETING_VERSION = 1.0; CURRENT_PROJECT_VERSION = 1;')).toBe('MARKETING_VERSION = 0.70.1; CURRENT_PROJECT_VERSION = 31;')
})

test('iOS gets its lowest system, and the domain of universal links as long as it is set', () => {
  expect(twice(editXcodeProject, ' INFOPLIST_FILE = App/Info.plist; IPHONEOS_DEPLOYMENT_TARGET = 15.0;'))
    .toBe(' INFOPLIST_FILE = App/Info.plist; CODE_SIGN_ENTITLEMENTS = App/App.entitlements; IPHONEOS_DEPLOYMENT_TARGET = 16.4;')

  const withPush = editEntitlements('', { linkDomain: 'old.example.com' }).replace('<dict>', '<dict><key>aps-environment</key><string>production</string>')
  expect(parse(editEntitlements(withPush, { linkDomain: 'app.example.com' })))
    .toEqual({ 'aps-environment': 'production', 'com.apple.developer.associated-domains': ['applinks:app.example.com'] })
  expect(parse(editEntitlements(withPush, { linkDomain: undefined }))).toEqual({ 'aps-environment': 'production' })
})

test('iOS packs the reasons for what the plugins read', () => {
  const project = twice(editXcodeProject, `
    50379B232058CBB4000EE86E /* capacitor.config.json in Resources */ = {isa = PBXBuildFile; fileRef = 50379B222058CBB4000EE86E /* capacitor.config.json */; };
    50379B222058CBB4000EE86E /* capacitor.config.json */ = {isa = PBXFileReference; lastKnownFileType = text.json; path = capacitor.config.json; };
  `)
  const [, build, file] = project.match(/(\w{24}) \S+ PrivacyInfo.xcprivacy in Resources .*fileRef = (\w{24})/)!
  expect(project).toContain(`${file} /* PrivacyInfo.xcprivacy */ = {isa = PBXFileReference; lastKnownFileType = text.xml; path = PrivacyInfo.xcprivacy; };`)
  expect(new Set([build, file, '50379B232058CBB4000EE86E', '50379B222058CBB4000EE86E']).size).toBe(4)

  const stated = editPrivacyManifest('').replace('C617.1', 'DDA9.1').replace('<dict>', '<dict><key>NSPrivacyTracking</key><false/>')
  expect(parse(editPrivacyManifest(stated))).toEqual({
    NSPrivacyTracking: false,
    NSPrivacyAccessedAPITypes: [
      { NSPrivacyAccessedAPIType: 'NSPrivacyAccessedAPICategoryUserDefaults', NSPrivacyAccessedAPITypeReasons: ['CA92.1'] },
      { NSPrivacyAccessedAPIType: 'NSPrivacyAccessedAPICategoryFileTimestamp', NSPrivacyAccessedAPITypeReasons: ['DDA9.1', 'C617.1'] },
    ],
  })
})

test('a picture keeps its size and has no alpha channel', () => {
  const old = Buffer.alloc(24)
  old.writeUInt32BE(48, 16)
  old.writeUInt32BE(72, 20)
  const picture = drawPicture('drawable/splash.png', old, app)
  expect([picture.readUInt32BE(16), picture.readUInt32BE(20), picture[25]]).toEqual([48, 72, 2])
})
