/** The back end writes ids as numbers, and a page's query hands them on as texts. */
export type Id = number | string

export type Method = 'GET' | 'POST' | 'PUT' | 'DELETE'

export interface CallRequest {
  /** Empty when a value that the address needs is missing: then nothing is sent. */
  url: string
  method: Method
  data?: unknown
  isOnce?: boolean
  /** Given if the call makes a new record. */
  place?: unknown
}

/** One call of the back end. The app sends it like a function, and the development back end answers the same declaration. */
export interface Call<Input, Answer> {
  (input: Input): Promise<Answer>
  method: Method
  address: string
  /** It carries a `requestId`, by which the back end knows a repeat. */
  isOnce: boolean
  /** It makes a new record. */
  isNew: boolean
}

export const CALL_PREFIX = '/v1-zanth'

/** The service that sends e-mail codes is the only one outside the prefix. */
export const toPath = (address: string): string => address.startsWith('/captcha/') ? address : CALL_PREFIX + address

/** Every call of the modules loaded so far. A test holds the development back end against this list. */
export const declaredCalls: Call<never, unknown>[] = []

type Send = (request: CallRequest) => Promise<unknown>
let send: Send = () => Promise.reject(new Error('请求层尚未启动'))

/** The request function is handed in, so that the back end can import the declarations without anything of the browser. */
export function sendCallsWith(sender: Send): void {
  send = sender
}

const placeholder = /:(\w+)/g

/** Fills each `:name` of the address from the input, encoded so that it can't lead elsewhere. The other fields are the query or the body. */
export function toRequest({ method, address }: Pick<Call<never, unknown>, 'method' | 'address'>, input: unknown): CallRequest {
  if (!address.includes(':')) return { method, url: toPath(address), data: input }
  const data: Record<string, unknown> = { ...input as object }
  let isComplete = true
  const filled = address.replace(placeholder, (_, name: string) => {
    if (name === 'now') return String(Date.now())
    const value = String(data[name] ?? '')
    delete data[name]
    if (['', '.', '..'].includes(value)) isComplete = false
    return encodeURIComponent(value)
  })
  return { method, url: isComplete ? toPath(filled) : '', data }
}

interface Once<Input> { isOnce?: boolean, findPlace?: (input: Input) => unknown }

function declare<Input, Answer>(method: Method, address: string, { isOnce = false, findPlace }: Once<Input> = {}): Call<Input, Answer> {
  const sendIt = (input: Input) => {
    const place = findPlace?.(input)
    return send({ ...toRequest({ method, address }, input), isOnce: findPlace ? place !== undefined : isOnce, place }) as Promise<Answer>
  }
  const declared = Object.assign(sendIt, { method, address, isOnce, isNew: !!findPlace })
  declaredCalls.push(declared)
  return declared
}

/** Makes the function that declares the calls of one method. */
const declareWith = (method: Method, isOnce?: boolean) =>
  <Input = void, Answer = void>(address: string): Call<Input, Answer> => declare(method, address, { isOnce })

/**
 * Declares a call by its input, its answer and its address after "/v1-zanth":
 * `call.get<{ id: Id }, Task>('/zanth-contract/app/task/getById/:id')`.
 * A POST that takes a value in its query names it there: '/im/blacklist/add?userId=:userId'.
 * `:now` is the time of sending, which keeps caches from answering: '/zanth-contract/app/contract/info/:id?time=:now'.
 * `postOnce` and its like are for steps that a repeat would take twice or be refused: sent again after a lost answer, they take effect once and get the first answer.
 * `postNew` is for those that make a new record. If the user corrects his words after a lost answer, there is still only one.
 * Where one page can make several, `findPlace` answers what tells them apart, such as the comment to which each is a reply.
 * It answers nothing for an input that only asks.
 */
export const call = {
  get: declareWith('GET'),
  getOnce: declareWith('GET', true),
  post: declareWith('POST'),
  postOnce: declareWith('POST', true),
  postNew: <Input = void, Answer = void>(address: string, findPlace: (input: Input) => unknown = () => 'page'): Call<Input, Answer> =>
    declare('POST', address, { isOnce: true, findPlace }),
  put: declareWith('PUT'),
  putOnce: declareWith('PUT', true),
  delete: declareWith('DELETE'),
  deleteOnce: declareWith('DELETE', true),
}

/** Which page of a list is asked for. The first is 1. */
export interface Paging { current: number, pageSize?: number }
/** One page of a list. */
export interface Rows<Row> { data: Row[], totalCount: number }
