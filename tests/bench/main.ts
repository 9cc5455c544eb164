import { build } from 'vite'
import { startServer } from '../../backend/server'
import { serveBuilt } from '../../backend/core/web'
import { benchHistory, benchMessages } from './messages'
import { newPhone, startBrowser } from './phone'
import { measure } from './refresh-list'
import { benchSignIn } from './signIn'

const wanted = process.argv.slice(2)
const isWanted = (name: string) => !wanted.length || wanted.includes(name)

const minimalFolder = '.cache/bench'
await build({ logLevel: 'error' })
await build({ logLevel: 'error', build: { outDir: minimalFolder, rolldownOptions: { input: 'tests/bench/minimal.html' } } })
const backend = await startServer({ port: 0, serveWeb: () => serveBuilt() })
const browser = await startBrowser()

if (isWanted('sign-in')) {
  const minimal = await startServer({ port: 0, serveWeb: () => serveBuilt(minimalFolder) })
  await benchSignIn(browser, `${backend.url}/#/pages/login/login`, `${minimal.url}/tests/bench/minimal.html`)
  await minimal.close()
}
if (isWanted('messages')) await benchMessages(browser, backend)
if (isWanted('history')) await benchHistory(browser, backend)
if (isWanted('list')) {
  const { createServer } = await import('vite')
  const gallery = await createServer({ logLevel: 'error', server: { port: 0 } })
  await gallery.listen()
  await measure(await newPhone(browser, gallery.resolvedUrls!.local[0]!))
  await gallery.close()
}

await browser.close()
await backend.close()
process.exit(0)
