import { addQuery, toQuery } from './query'

export interface HttpRequest {
  url: string
  method?: string
  /** The query of a GET, else sent as JSON. */
  data?: unknown
  header?: Record<string, string>
  timeout?: number
}

/** "none" without a network. */
export function getNetworkType(): string {
  if (!navigator.onLine) return 'none'
  return (navigator as { connection?: { effectiveType?: string } }).connection?.effectiveType ?? 'unknown'
}

/** Reports the moments at which the network may be another one: it has returned or changed, or the user looks at the app again. */
export function watchNetwork(onChange: () => void): void {
  const { connection } = navigator as { connection?: EventTarget }
  addEventListener('online', onChange)
  connection?.addEventListener('change', onChange)
  document.addEventListener('visibilitychange', () => document.visibilityState === 'visible' && onChange())
}

let isLeft = false
addEventListener('pagehide', () => { isLeft = true })
addEventListener('pageshow', () => { isLeft = false })

/** A browser that reloads aborts its requests. The app must not take that for a lost network. */
function ignoreWhenLeft(reason: unknown): Promise<never> {
  return isLeft ? new Promise(() => {}) : Promise.reject(reason)
}

/** Resolves with the parsed body whatever the HTTP status; rejects only when no reply comes. */
export async function sendRequest<Body>({ url, method = 'GET', data, header, timeout = 60_000 }: HttpRequest): Promise<Body> {
  const isGet = method.toUpperCase() === 'GET'
  const response = await fetch(isGet ? addQuery(url, toQuery(data ?? {})) : url, {
    method: method.toUpperCase(),
    headers: isGet ? header : { 'content-type': 'application/json', ...header },
    body: isGet ? undefined : JSON.stringify(data ?? {}),
    signal: AbortSignal.timeout(timeout),
  }).catch(ignoreWhenLeft)
  const text = await response.text().catch(ignoreWhenLeft)
  try {
    return JSON.parse(text) as Body
  }
  catch {
    return text as Body
  }
}
