const format = new Intl.NumberFormat('zh-CN', { style: 'currency', currency: 'CNY' })

/** ¥1,234,567.00 */
export const formatMoney = (amount: number | string | null | undefined): string => format.format(Number(amount) || 0)
