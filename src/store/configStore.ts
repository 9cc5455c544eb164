import { defineStore } from 'pinia'
import { getSystemConfig, type AppVersionInfo, type SystemConfig } from '@/api/system'
import { getStorage, setStorage } from '@/platform/storage'
import { pinia } from './pinia'

/** The device permissions that the app explains before the phone asks, with the key of the user's last answer. */
const permissions = {
  photoVideoPermission: 'storage_photoVideoPermission',
  fileAccessPermission: 'storage_setFileAccessPermission',
  cameraPermission: 'storage_setCameraPermission',
} as const
type Permission = keyof typeof permissions
/** 1 allowed, 0 refused. */
type Answer = 0 | 1

declare module '@/platform/storage' {
  interface StoredValues {
    storage_photoVideoPermission: Answer
    storage_setFileAccessPermission: Answer
    storage_setCameraPermission: Answer
  }
}

export const configStore = defineStore('config', {
  state: () => ({
    registration: { mode: [] } as SystemConfig['registration'],
    webrtc: {} as SystemConfig['webrtc'],
    appVersion: {} as Partial<AppVersionInfo>,
    photoVideoPermission: 0 as Answer,
    fileAccessPermission: 0 as Answer,
    cameraPermission: 0 as Answer,
    /** Whether an update that may be declined is still offered in this run. */
    offersUpdate: true,
    firstKeyBoardOpen: 0,
  }),
  getters: {
    /** The published name of `offersUpdate`. */
    ruoUpdate: ({ offersUpdate }) => offersUpdate,
  },
  actions: {
    async loadConfig() {
      this.setConfig(await getSystemConfig())
    },
    setConfig({ webrtc, registration }: SystemConfig) {
      this.webrtc = webrtc
      this.registration = registration
    },
    setAppVersion(appVersion: AppVersionInfo) {
      this.appVersion = appVersion
    },
    declineUpdate() {
      this.offersUpdate = false
    },
    setPermission(permission: Permission, answer: Answer) {
      setStorage(permissions[permission], answer)
      this[permission] = answer
    },
    /** Returns the empty text if the user has never answered, or the storage can't be read. */
    getPermission: (permission: Permission) => getStorage(permissions[permission]),

    /* Published names, which the app itself doesn't use */

    setRuoUpdate(isOffered: boolean) { this.offersUpdate = isOffered },
    setFirstKeyBoardOpen(value: number) { this.firstKeyBoardOpen = value },
    setPhotoVideoPermission(answer: Answer) { this.setPermission('photoVideoPermission', answer) },
    setFileAccessPermission(answer: Answer) { this.setPermission('fileAccessPermission', answer) },
    setCameraPermission(answer: Answer) { this.setPermission('cameraPermission', answer) },
    getPhotoVideoPermission() { return this.getPermission('photoVideoPermission') },
    getFileAccessPermission() { return this.getPermission('fileAccessPermission') },
    getCameraPermission() { return this.getPermission('cameraPermission') },
  },
})(pinia)
