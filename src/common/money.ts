import { Decimal } from 'decimal.js'

/** Amounts arrive as numbers or as texts, and may be missing. */
export type Amount = Decimal | number | string | null | undefined

const Money = Decimal.clone({ precision: 40, rounding: Decimal.ROUND_HALF_UP })

/** The exact amount, or nothing for what is missing or no plain number. */
export function readMoney(amount: Amount): Decimal | undefined {
  if (amount == null) return undefined
  if (typeof amount === 'string' && !/^-?(\d+\.?\d*|\.\d+)$/.test(amount.trim())) return undefined
  const exact = new Money(typeof amount === 'string' ? amount.trim() : amount)
  return exact.isFinite() ? exact : undefined
}

/** For calculating: `money(total).minus(money(paid))`. A missing amount counts as 0. */
export const money = (amount: Amount): Decimal => readMoney(amount) ?? new Money(0)

export const sumMoney = (amounts: Amount[]): Decimal => amounts.reduce<Decimal>((sum, amount) => sum.plus(money(amount)), money(0))

/** 1,234,567.80, without the currency's sign. A missing amount reads as `missing`, and junk as a dash, never as zero. */
export function formatMoney(amount: Amount, missing = '0.00'): string {
  return readMoney(amount)?.toDecimalPlaces(2).toFixed(2).replace(/\B(?=(\d{3})+\.)/g, ',') ?? (amount == null || amount === '' ? missing : '-')
}

export function percentOf(part: Amount, total: Amount, places = 2): number {
  return money(total).gt(0) ? money(part).div(money(total)).times(100).toDecimalPlaces(places).toNumber() : 0
}

const unitsFromThousand = ['千', '万', '十万', '百万', '千万', '亿', '十亿', '百亿', '千亿']

/** The word for an amount's highest digit, shown beside it so that nobody miscounts the zeros. Empty below 1,000. */
export const calcUnit = (amount: Amount): string => unitsFromThousand[money(amount).abs().trunc().toFixed().length - 4] ?? ''
