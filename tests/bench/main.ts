/** `npm run bench` runs all measurements; `npm run bench -- messages typing` only the named ones. */
import { build } from 'vite'
import { serveBuilt } from '../../backend/core/web'
import { startServer } from '../../backend/server'
import { benchContract } from './contract'
import { benchHistory } from './history'
import { benchMessages } from './messages'
import { benchMissed } from './missed'
import { startBrowser } from './phone'
import { benchScrolling } from './scrolling'
import { benchSignIn, benchSize } from './signIn'
import { benchTyping } from './typing'

const measurements = {
  size: benchSize,
  'sign-in': benchSignIn,
  contract: benchContract,
  messages: benchMessages,
  missed: benchMissed,
  history: benchHistory,
  scrolling: benchScrolling,
  typing: benchTyping,
}

const names = Object.keys(measurements)
const wanted = process.argv.length > 2 ? process.argv.slice(2) : names
if (wanted.some(name => !names.includes(name))) throw new Error(`The measurements are: ${names.join(', ')}`)

const serve = (folder?: string) => startServer({ port: 0, serveWeb: () => serveBuilt(folder) })

/** Each reference is built alone and as the app is, so that it shares no chunk and runs no development code. */
async function buildReference(name: string) {
  const [input, outDir] = [`tests/bench/references/${name}.html`, `.cache/bench/${name}`]
  await build({ logLevel: 'error', build: { outDir, rolldownOptions: { input, output: { codeSplitting: false } } } })
  return `${(await serve(outDir)).url}/${input}`
}
const references: Record<string, Promise<string>> = {}
const serveReference = (name: string) => references[name] ??= buildReference(name)

await build({ logLevel: 'error' })
const browser = await startBrowser()
for (const name of wanted as (keyof typeof measurements)[]) {
  // A fresh world keeps one measurement's records out of the next.
  const backend = await serve()
  await measurements[name]({ browser, backend, serveReference })
  await backend.close()
}
await browser.close()
process.exit(0)
