import { Decimal } from 'decimal.js'
import { z } from 'zod'
import { Refusal } from './answers.ts'

/** A query carries every value as a text, and pages hand ids on as they got them. */
const fromDigits = (value: unknown) => typeof value === 'string' && /^-?\d+(\.\d+)?$/.test(value) ? Number(value) : value
const isBlank = (value: unknown) => value === undefined || value === null || value === ''

const number = (min: number, max: number) => z.preprocess(fromDigits, z.number().min(min).max(max))
const integer = (min = 0, max = Number.MAX_SAFE_INTEGER) => z.preprocess(fromDigits, z.int().min(min).max(max))

/** A missing value, null and the empty text all mean that nothing was given. */
function optional<Value>(reader: z.ZodType<Value>): z.ZodType<Value | undefined>
function optional<Value>(reader: z.ZodType<Value>, fallback: Value): z.ZodType<Value>
function optional<Value>(reader: z.ZodType<Value>, fallback?: Value) {
  return z.preprocess(value => isBlank(value) ? undefined : value, reader.optional()).transform(value => value ?? fallback)
}

/** The codes are those of the national standard: two digits each for province, city and district. */
const regionCode = z.string().regex(/^\d{6}$/)
const regionName = z.string().trim().min(1).max(30)

/** The readers that calls describe their input with. Any other schema of zod fits beside them. */
export const read = {
  id: integer(),
  integer,
  number,
  optional,
  boolean: z.preprocess(value => value === 'true' || (value === 'false' ? false : value), z.boolean()),
  /** May be empty. */
  text: (maxLength: number) => z.string().max(maxLength),
  /** Trimmed, and not empty then. */
  words: (maxLength: number) => z.string().trim().min(1).max(maxLength),
  /** The address of a picture or a file. */
  url: z.string().max(2000).regex(/^(https?:\/\/|\/(?!\/))/),
  /** "2026-07-12", with or without the time of day. */
  time: z.string().regex(/^\d{4}-(0[1-9]|1[0-2])-(0[1-9]|[12]\d|3[01])( ([01]\d|2[0-3]):[0-5]\d(:[0-5]\d)?)?$/),
  /** Yuan with at most two decimals. */
  money: number(0, 999_999_999_999).refine(amount => new Decimal(amount).decimalPlaces() <= 2),
  /** One of the values of a table of named codes, or of a list. */
  oneOf: <const Code extends number | string>(codes: Readonly<Record<string, Code>> | readonly Code[]) => {
    const values = Object.values(codes) as Code[]
    return z.preprocess(given => values.find(code => typeof given !== 'object' && String(code) === String(given)) ?? given, z.literal(values))
  },
  list: <Value>(reader: z.ZodType<Value>, maxLength = 200) => z.array(reader).max(maxLength),
  object: z.object,
  regionCode,
  /** Spread it into the input of a call that takes a region. */
  region: { provinceCode: regionCode, provinceName: regionName, cityCode: regionCode, cityName: regionName, areaCode: regionCode, areaName: regionName },
  /** Spread it into the input of a paged list. */
  paging: { current: optional(integer(1), 1), pageSize: optional(integer(1, 1000), 10) },
}

/** Zod measures whatever has a `length`, before it knows whether that is a text or a list. A made-up length that is no number breaks it. */
function parse<Value>(reader: z.ZodType<Value>, input: unknown) {
  try {
    return reader.safeParse(input, { error: ({ path }) => `请求参数有误${path?.length ? `：${path.join('.')}` : ''}` })
  }
  catch (error) {
    if (error instanceof TypeError && error.message.includes('primitive value')) throw new Refusal('请求参数有误')
    throw error
  }
}

/** Refuses the whole input at its first faulty field, before anything is written. */
export function readInput<Value>(reader: z.ZodType<Value>, input: unknown): Value {
  const result = parse(reader, input)
  if (!result.success) throw new Refusal(result.error.issues[0]!.message)
  return result.data
}
