import type { Component } from 'vue'
import type { ModuleType } from '@/api/contractModule'
import AmountModule from './amount-module.vue'
import BaseInfoModule from './base-info-module.vue'
import SubjectModule from './subject-module.vue'
import TextModule from './text-module.vue'

/** What draws each type of module. A component takes the module as `data` and puts its body into `<contract-content>`. A type without one is not shown. */
export const moduleComponents: Partial<Record<ModuleType, Component>> = {
  SUBJECT: SubjectModule,
  BASE_INFO: BaseInfoModule,

  CONTRACT_AMOUNT: AmountModule,
  CONTENT: TextModule,
  CHARTER: TextModule,
}
