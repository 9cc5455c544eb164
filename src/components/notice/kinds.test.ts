/*
 * Checks which buttons a notice offers, by category, code and state, first in the ordinary lists
 * and then inside an industry. The cases compare the joined button texts, so they fix the order of
 * the buttons as well as their wording, but don't run the acts.
 */
import { expect, test } from 'vitest'
import type { SystemMessageItem } from '@/api/notice'
import { buttonsInIndustry, findNoticeKind } from './kinds'

const textsOf = (pageCode: string, templateType: string, fields: Partial<SystemMessageItem> = {}) => {
  // By default a notice is unanswered (`businessStatus` 0) and open (`status` 1); a case names
  // only what differs.
  const notice = { templateType, businessStatus: 0, status: 1, contentData: {}, ...fields } as SystemMessageItem
  // Brackets mark a text that can't be pressed. Undefined means that the notice has no card at
  // all, an empty string that its card has no buttons.
  return findNoticeKind(pageCode, notice)?.buttons(notice).map(({ text, type }) => type === 'done' ? `(${text})` : text).join(' ')
}

// The code `anything` stands for an unknown kind, which shows what the category falls back on:
// nothing in DBSH, a scoring button in DBPF.
test.each<[string, string, Partial<SystemMessageItem>, string | undefined]>([
  ['XXTZ', 'YCPRA', {}, '拒绝 确认'],
  ['XXTZ', 'YCPRA', { businessStatus: 3 }, '(已失效)'],
  ['XXTZ', 'HTFKZF', { contentData: { isPayer: true } }, '查看付款单'],
  ['XXTZ', 'HTFKZF', {}, '查看收款单'],
  ['XXTZ', 'SQJRKJ', { businessStatus: 1 }, '进入数字空间'],
  ['XXTZ', 'SQJRKJ', { businessStatus: 2 }, ''],
  ['XXTZ', 'anything', {}, ''],

  ['YQXX', 'YQJRKJ', {}, '拒绝 同意'],
  ['YQXX', 'YQJRKJ', { businessStatus: 1 }, '进入数字空间'],
  ['YQXX', 'YQJRKJ', { businessStatus: 2 }, '(已拒绝)'],
  ['YQXX', 'HYQDYQ', { contentData: { sts: 'PENDING' } }, '拒绝 同意'],
  ['YQXX', 'HYQDYQ', { contentData: { sts: 'APPROVED' } }, '前往频道'],
  ['YQXX', 'HYQDYQ', { contentData: { sts: 'CANCELED' } }, '(邀请已取消)'],
  ['YQXX', 'HYZZGS', { status: 3 }, '(已过期)'],
  ['YQXX', 'anything', { status: 3 }, '(已过期)'],

  ['DBSH', 'SQJEKJ', {}, '拒绝 同意'],
  ['DBSH', 'SQJEKJ', { businessStatus: 1, status: 2 }, '(已同意)'],
  ['DBSH', 'anything', {}, undefined],
  ['DBTP', 'TPZLR', { status: 2 }, '(已失效)'],
  ['DBTP', 'KJSZXG', { status: 2 }, '前往投票'],
  ['DBQY', 'HYDSC', { status: 3 }, '(已过期)'],
  ['DBPF', 'anything', {}, '前往评分'],
  ['none', 'SQJRKJ', {}, undefined],
])('%s %s %j: %s', (pageCode, templateType, fields, texts) => {
  expect(textsOf(pageCode, templateType, fields)).toBe(texts)
})

test.each<[string, Partial<SystemMessageItem>, string]>([
  ['YCPRA', {}, '拒绝 同意'],
  ['YCPRA', { status: 2 }, ''],
  ['YCPRA', { businessStatus: 2 }, '已拒绝'],
  ['WTAPR', { status: 2 }, '前往审核'],
  ['YCTSS', {}, '去看看其他项目'],
  ['SQJRKJ', {}, ''],
  ['anything', {}, ''],
])('in an industry %s %j: %s', (templateType, fields, texts) => {
  // The texts are joined without brackets here, so a refused YCPRA reads 已拒绝 rather than (已拒绝).
  const notice = { templateType, businessStatus: 0, status: 1, contentData: {}, ...fields } as SystemMessageItem
  expect(buttonsInIndustry(notice).map(({ text }) => text).join(' ')).toBe(texts)
})
