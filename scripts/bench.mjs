import './node-version.mjs'
import { facts, times, watchPaint } from './bench/figures.mjs'
import { findChromium } from './chromium.mjs'
import { install } from './prepare.mjs'

install()
const { register } = await import('tsx/esm/api')
register()
const { chromium } = await import('@playwright/test')
const { build } = await import('vite')
const { createServer, Office } = await import('../backoffice/index.ts')
const { session: loggedIn } = await import('../journeys/support/phone.ts')
const { officeFacts } = await import('./bench/office.mjs')

const folder = '.cache/bench'
const runs = Number(process.env.RUNS ?? 15)

/** Adds the pages of the bench, which the app itself is built without. */
const benchPages = {
  name: 'bench-pages',
  configResolved: ({ plugins }) =>
    void plugins.find(({ name }) => name === 'pages').api.folders.push('scripts/bench/pages'),
}

console.log('Building the app with the pages of the bench …')
await build({ logLevel: 'error', build: { outDir: folder, emptyOutDir: true }, plugins: [benchPages] })
const office = new Office()
const { url, close } = await createServer(office, { app: folder })
const browser = await chromium.launch({ executablePath: findChromium() })

/** A phone of its own, on which the app has been opened before. */
async function openPhone(slowDown = 1, account) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, hasTouch: true, baseURL: url })
  context.setDefaultTimeout(10_000)
  const stored = {
    ...{ 'preference:showGuide': 'true', 'panel:settings': '{"permission":"granted"}' },
    ...(account && loggedIn(office, account)),
  }
  await context.addInitScript((stored) => {
    // What a start has changed counts for the next one.
    if (window === top && !localStorage.getItem('panel:settings')) Object.assign(localStorage, stored)
  }, stored)
  await context.addInitScript(watchPaint)
  const page = await context.newPage()
  const session = await context.newCDPSession(page)
  await session.send('Emulation.setCPUThrottlingRate', { rate: slowDown })
  await page.goto('/')
  await page.waitForFunction(() => window.phone.open)
  return page
}

const median = (values) => values.toSorted((a, b) => a - b)[values.length >> 1]

async function measure({ run, account }, slowDown) {
  const page = await openPhone(slowDown, account)
  const values = []
  for (let i = 0; i < runs + 2; i++) values.push(await run(page))
  await page.context().close()
  // The first two warm up.
  return `${Math.round(median(values.slice(2)))} ms`
}

const row = (title, ...cells) => console.log(title.padEnd(48) + cells.map((cell = '') => cell.padStart(14)).join(''))

const failures = []

/** A figure that can't be measured leaves the others alone. */
const tell = (title, figure) =>
  figure.catch(({ message }) => {
    failures.push(`${title}: ${message.split('\n')[0]}`)
    return 'failed'
  })

row(`\nMedians of ${runs} runs`, 'full speed', 'goal', 'fourfold slow', 'goal')
for (const time of times) {
  const [goal, slowGoal] = time.goals?.map((ms) => `${ms} ms`) ?? []
  const measured = (slowDown) => tell(time.title, measure(time, slowDown))
  row(time.title, await measured(1), goal, await measured(4), slowGoal)
}
for (const { title, run } of [...facts, ...officeFacts]) {
  const fact = await tell(title, run({ url, folder }))
  console.log(title.padEnd(52) + fact)
}
for (const failure of failures) console.error(failure)

await browser.close()
await close()
