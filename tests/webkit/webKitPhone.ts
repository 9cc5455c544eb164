/*
 * Drives a WebKitGTK MiniBrowser over WebDriver's HTTP interface, on a virtual screen. `start`
 * must finish first, because it launches the driver, opens the session and extends `address`, the
 * prefix that `send` puts before each path. Page actions go through `send`, and those that look
 * for an element by name also run a function in the page through `evaluate`. `close` ends the
 * session and then the processes.
 */
import { spawn } from 'node:child_process'
import { existsSync, readdirSync } from 'node:fs'
import { createServer, type AddressInfo } from 'node:net'
import { expect } from '@playwright/test'

/** The key under which WebDriver names an element. */
const ELEMENT = 'element-6066-11e4-a52e-4f735466cecf'

/**
 * Gives undefined when no folder holds the browser, and JSON then leaves `binary` out of the
 * request.
 */
const findMiniBrowser = () => readdirSync('/usr/lib').map(folder => `/usr/lib/${folder}/webkit2gtk-4.1/MiniBrowser`).find(existsSync)

async function findFreePort(): Promise<number> {
  const server = createServer()
  // Port 0 lets the system choose a free port. The server must close before the driver can listen
  // there.
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve))
  const { port } = server.address() as AddressInfo
  await new Promise(resolve => server.close(resolve))
  return port
}

/** The engine of iPhones, as Linux has it. Playwright drives only its own build of WebKit, so this speaks WebDriver to the system's. */
export class WebKitPhone {
  private driver?: ReturnType<typeof spawn>
  private address = ''

  async start(): Promise<void> {
    const port = await findFreePort()
    // A process group of its own lets `close` end the screen, the driver and the browser together.
    this.driver = spawn('xvfb-run', ['-a', '-s', '-screen 0 600x1000x24', 'WebKitWebDriver', `--port=${port}`], { detached: true, stdio: 'ignore' })
    this.address = `http://127.0.0.1:${port}`
    // The driver needs time to listen, and until then `fetch` rejects, so the call is repeated.
    await expect(() => this.send('GET', '/status')).toPass({ timeout: 30_000 })
    const options = { 'webkitgtk:browserOptions': { binary: findMiniBrowser(), args: ['--automation'] } }
    const { sessionId } = await this.send<{ sessionId: string }>('POST', '/session', { capabilities: { alwaysMatch: options } })
    // From here on, paths are relative to the session, so an empty path means the session itself.
    this.address += `/session/${sessionId}`
    await this.send('POST', '/window/rect', { width: 390, height: 900 })
  }

  async close(): Promise<void> {
    // A failure here, such as a driver that no longer answers, must not keep the processes from
    // being ended.
    await this.send('DELETE', '').catch(() => {})
    // A negative number addresses the whole process group.
    if (this.driver?.pid && this.driver.exitCode === null) process.kill(-this.driver.pid)
  }

  private async send<Value>(method: string, path: string, body?: object): Promise<Value> {
    const response = await fetch(this.address + path, { method, body: body && JSON.stringify(body) })
    const { value } = await response.json()
    if (!response.ok) throw new Error(`${path}: ${value.error} ${value.message}`)
    return value
  }

  goto = (url: string) => this.send('POST', '/url', { url })

  goBack = () => this.send('POST', '/back', {})

  /**
   * The function travels as source text, so it can't use variables from around it, only its input,
   * which must survive JSON.
   */
  evaluate = <Input, Value>(run: (input: Input) => Value, input?: Input) =>
    this.send<Value>('POST', '/execute/sync', { script: `return (${run})(arguments[0])`, args: [input ?? null] })

  async turnToNewWindow(): Promise<void> {
    const before = await this.send<string>('GET', '/window')
    await expect(async () => {
      // With handles A and B and A current, this picks B.
      const handle = (await this.send<string[]>('GET', '/window/handles')).find(handle => handle !== before)
      if (!handle) throw new Error('no window has opened')
      await this.send('POST', '/window', { handle })
    }).toPass({ timeout: 20_000 })
  }

  screenshot = async () => Buffer.from(await this.send<string>('GET', '/screenshot'), 'base64')

  /** Waits for the visible element with this text, label or placeholder. An action waits until nothing covers it, and is tried until it succeeds. */
  private async withElement(name: string, act?: (path: string) => Promise<unknown>) {
    await expect(async () => {
      const found = await this.evaluate((name: string) => {
        const namesOf = (element: Element) => [element.textContent?.trim(), element.ariaLabel, element.getAttribute('placeholder')]
        // Ancestors come before their descendants, so the last match is the innermost one. An
        // element that isn't rendered has no client rects.
        const element = [...document.querySelectorAll('body *')].findLast(element => namesOf(element).includes(name) && element.getClientRects().length)
        element?.scrollIntoView({ block: 'center' })
        const { x = 0, y = 0, width = 0, height = 0 } = element?.getBoundingClientRect() ?? {}
        // A hit on a child counts too. With x 100 and width 80, the point tested lies at 140.
        const isFree = element?.contains(document.elementFromPoint(x + width / 2, y + height / 2))
        return { element: element as unknown as Record<string, string> | undefined, isFree }
      }, name)
      if (!found.element) throw new Error(`"${name}" is not shown`)
      if (!act) return
      // The driver would click all the same.
      if (!found.isFree) throw new Error(`"${name}" is covered`)
      // WebDriver returns an element as an object that holds its reference under `ELEMENT`.
      await act(`/element/${found.element[ELEMENT]}`)
    }).toPass({ intervals: [200], timeout: 20_000 })
  }

  see = (name: string) => this.withElement(name)
  tap = (name: string) => this.withElement(name, path => this.send('POST', `${path}/click`, {}))
  type = (name: string, text: string) => this.withElement(name, path => this.send('POST', `${path}/value`, { text }))
}
