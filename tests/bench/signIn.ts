/*
 * Measures what a newcomer waits for until the phone number can be entered: the size of the
 * scripts and styles, and the time until the field shows. The time is compared with a minimal
 * page's, which is watched for the same field under the same slowdown.
 */
import { timeLoad, watchLoads } from './clock'
import { alternate, printRatio, printRow } from './compare'
import { closePhones, newPhone, slowDown, type Bench } from './phone'

/** The app's own start, which passes the entry page on its way to the sign-in. */
const startPath = '/'
const phoneField = { selector: '[placeholder=请输入手机号]' }

async function timeFirstLoad(bench: Bench, url: string) {
  // A new phone for each load starts with an empty cache, so that no round profits from the files
  // of an earlier one.
  const phone = await newPhone(bench)
  await watchLoads(phone, phoneField)
  await slowDown(phone)
  const time = await timeLoad(phone, url)
  await closePhones(phone)
  return time
}

export async function benchSize(bench: Bench): Promise<void> {
  const phone = await newPhone(bench)
  await phone.goto(startPath, { waitUntil: 'networkidle' })
  const files = await phone.evaluate(() => (performance.getEntriesByType('resource') as PerformanceResourceTiming[])
    .map(({ name, encodedBodySize }) => ({ name, encodedBodySize })))
  await closePhones(phone)

  // `encodedBodySize` is the size before decompression, and a kilobyte is 1,000 bytes here. Names
  // are matched by their ending.
  const kilobytes = (ending: string) => files.filter(({ name }) => name.endsWith(ending)).reduce((sum, file) => sum + file.encodedBodySize, 0) / 1000
  const [script, style] = [kilobytes('.js'), kilobytes('.css')]
  const result = `${script.toFixed(1)} and ${style.toFixed(1)} KB`
  printRow('JavaScript and CSS before the sign-in field, gzipped', result, '56 and 12 KB', script <= 56 && style <= 12)
}

export async function benchSignIn(bench: Bench): Promise<void> {
  const minimalUrl = await bench.serveReference('minimal')
  const rounds = await alternate(15, () => timeFirstLoad(bench, startPath), () => timeFirstLoad(bench, minimalUrl))
  // The app parses twice the minimal page's script, and lays out more Chinese text.
  printRatio('time to the sign-in field, against a minimal page (processor at a quarter)', rounds, 1.5)
}
