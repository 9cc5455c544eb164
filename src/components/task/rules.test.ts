/*
 * Checks the faults of acceptance judgements and the menus of stages, both as plain functions
 * without a mounted component.
 */
import { expect, test } from 'vitest'
import { CheckStatus } from '@/api/stage'
import { blankJudgement, findJudgementFault } from './judgement'
import { menuOf } from './stageMenus'

const { NOT_BEGUN, PASSED, FAILED, REJECTED } = CheckStatus

// A single half mark lets a pass through, while a remark of one space counts as empty.
test.each([
  [undefined, '请选择验收状态'],
  [blankJudgement(PASSED), '通过状态请打分'],
  [{ ...blankJudgement(PASSED), satisfaction: 0.5 }, undefined],
  [blankJudgement(FAILED), '请添加验收评语'],
  [{ ...blankJudgement(REJECTED), checkRemark: ' ' }, '请添加验收评语'],
  [{ ...blankJudgement(REJECTED), checkRemark: '请补齐' }, undefined],
])('the fault of %j is %s', (judgement, fault) => {
  expect(findJudgementFault(judgement)).toBe(fault)
})

// The order of the actions matters too. An accepted stage keeps `createTask` on a contract's board
// but loses it on the others.
test.each([
  ['contract', PASSED, ['createTask', 'checkAcceptDetail', 'checkStageDetail']],
  ['proInternal', NOT_BEGUN, ['createTask', 'acceptanceStage', 'acceptanceDetails']],
  ['proInternal', PASSED, ['acceptanceDetails']],
  ['stage', PASSED, ['acceptanceDetails', 'editStage', 'deleteStage', 'insertBefore', 'insertAfter']],
] as const)('the menu on a %s board of a stage in state %i', (source, checkStatus, actions) => {
  expect(menuOf(source, { checkStatus })).toEqual(actions)
})
