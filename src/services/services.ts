/*
 * Gathers the app's services and stores and hangs them on a Vue app's global properties, where
 * templates and `this` find them. The types of those properties are derived from the same two
 * objects, so an entry added to either is published and typed at once. `publishServices` is to be
 * called with the app before its components use these names.
 */
import type { App } from 'vue'
import { complaintOrigins, complaintReasons, nameOfOption } from '@/api/complaint'
import { messageClass } from '@/api/message'
import * as date from '@/common/date'
import * as emoji from '@/common/emoji'
import { replaceURLWithHTMLLinks } from '@/common/links'
import { recorder } from '@/common/recorder'
import { $http } from '@/common/request'
import * as wssocket from '@/common/wssocket'
import { hasPermi } from '@/components/directives/hasPermi'
import { showTopMessage } from '@/platform/permission'
import { badge } from '@/store/badge'
import { chatStore } from '@/store/chatStore'
import { commentStore } from '@/store/commentStore'
import { configStore } from '@/store/configStore'
import { contractStore } from '@/store/contractStore'
import { friendStore } from '@/store/friendStore'
import { groupStore } from '@/store/groupStore'
import { industryStore } from '@/store/industryStore'
import { inviteStore } from '@/store/inviteStore'
import { pinia } from '@/store/pinia'
import { spaceStore } from '@/store/spaceStore'
import { userStore } from '@/store/userStore'
import { enums, enumsType } from './enums'
import * as imUtils from './imUtils'

const services = {
  $http,
  $wsApi: wssocket,
  $msgType: messageClass,
  $emo: emoji,
  $url: { replaceURLWithHTMLLinks },
  $enums: enums,
  $enumsType: enumsType,
  $date: date,
  $dict: { COMPLAINT_TYPE: complaintReasons, COMPLAINT_FROM_TYPE: complaintOrigins, covertToName: nameOfOption },
  $rc: recorder,
  $permission: { showTopMessage },
  $badge: badge,
  $imUtils: imUtils,
}

const stores = { chatStore, commentStore, configStore, contractStore, friendStore, groupStore, industryStore, inviteStore, spaceStore, userStore }

type Services = typeof services
type Stores = typeof stores
declare module 'vue' {
  interface ComponentCustomProperties extends Services, Stores { $mountStore: () => void }
}

/** Every page and component reaches these by name, without an import. */
export function publishServices(app: App): void {
  const { globalProperties } = app.config
  // With one argument `directive` looks a directive up. It is registered last, so finding it means
  // that this app has been through all the steps, and a second call changes nothing.
  if (app.directive('has-permi')) return
  app.use(pinia)
  Object.assign(globalProperties, services)
  // Kept as a function of its own so that it can be called again; each call puts the same store
  // objects back under their names.
  globalProperties.$mountStore = () => { Object.assign(globalProperties, stores) }
  globalProperties.$mountStore()
  app.directive('has-permi', hasPermi)
}
