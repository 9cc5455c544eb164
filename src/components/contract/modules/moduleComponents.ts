import type { Component } from 'vue'
import type { ModuleType } from '@/api/contractModule'
import AmountModule from './amount-module.vue'
import AttachmentModule from './attachment-module.vue'
import BaseInfoModule from './base-info-module.vue'
import ContractTypeModule from './contract-type-module.vue'
import EquityModule from './equity-module.vue'
import PostModule from './post-module.vue'
import PostRuleModule from './post-rule-module.vue'
import StagesModule from './stages/stages-module.vue'
import SubjectModule from './subject-module.vue'
import TargetModule from './target-module.vue'
import TextModule from './text-module.vue'
import ToolModule from './tool-module.vue'

/** What draws each type of module. A component takes the module as `data` and puts its body into `<contract-content>`. A type without one is not shown. */
export const moduleComponents: Record<ModuleType, Component> = {
  SUBJECT: SubjectModule,
  BASE_INFO: BaseInfoModule,
  STAGES_TASKS: StagesModule,
  CONTRACT_AMOUNT: AmountModule,
  CONTENT: TextModule,
  CHARTER: TextModule,
  CONT_TYPE: ContractTypeModule,
  ORG_TARGET: TargetModule,
  TOOL: ToolModule,
  POST: PostModule,
  POST_RULE: PostRuleModule,
  EQUITY_DIST: EquityModule,
  ATTCH: AttachmentModule,
}
