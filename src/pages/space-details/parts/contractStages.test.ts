/*
 * Checks how a contract's stage is derived: a stage name stands whatever the flag, a signing step
 * needs the flag to choose between EDITING and RE_EDIT, and other values give undefined.
 */
import { expect, test } from 'vitest'
import { findContractStage } from './contractStages'

test.each([
  ['EDITING', 'Y', 'EDITING'],
  ['RE_EDIT', 'N', 'RE_EDIT'],
  ['SIGNING', 'N', 'EDITING'],
  ['SIGNING', 'Y', 'RE_EDIT'],
  ['SIGNING', undefined, undefined],
  ['CONFIRMING', 'Y', undefined],
  ['REDIT_CONFIRMING', 'Y', 'EXECUTION'],
  ['OTHER', 'Y', undefined],
])('a contract in %s, signed %s, is in stage %s', (stageSts, signedFlag, stage) => {
  expect(findContractStage(stageSts, signedFlag)).toBe(stage)
})
