import dayjs from 'dayjs'

const gap = 5 * 60_000

/** Says when a message was sent, above the first one after a pause. */
export function getTimeLine(time: number, previous: number | undefined): string {
  if (previous && time - previous < gap) return ''
  const moment = dayjs(time)
  const hour = `${moment.hour() < 12 ? '上午' : '下午'} ${(moment.hour() + 11) % 12 + 1}:${moment.format('mm')}`
  const days = dayjs().startOf('day').diff(moment.startOf('day'), 'day')
  if (days === 0) return hour
  if (days === 1) return `昨天 ${hour}`
  return `${moment.format(dayjs().isSame(moment, 'year') ? 'MM-DD' : 'YYYY-MM-DD')} ${hour}`
}
