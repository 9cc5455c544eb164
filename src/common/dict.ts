export interface Option { name: string, val: string | number }

export const COMPLAINT_TYPE: Option[] = [
  { name: '垃圾广告', val: 1 },
  { name: '色情低俗', val: 2 },
  { name: '欺诈骗钱', val: 3 },
  { name: '违法违规', val: 4 },
  { name: '侮辱谩骂', val: 5 },
  { name: '泄露隐私', val: 6 },
  { name: '侵犯权益', val: 7 },
  { name: '其他', val: 8 },
]

/** The sources of a complaint, by scene code. */
export const COMPLAINT_FROM_TYPE: Record<number | string, { name: string }> = {
  2: { name: '空间频道投诉' },
  8: { name: '私聊投诉' },
  9: { name: '议事频道投诉' },
  100: { name: '评论投诉' },
  200: { name: '项目投诉' },
  300: { name: '交易机会投诉' },
  400: { name: '经济体投诉' },
}

/** The value is compared loosely, because a page's query turns numbers into texts. */
export const covertToName = (options: Option[], value: string | number | undefined, otherwise: string): string =>
  options.find(({ val }) => String(val) === String(value))?.name ?? otherwise
