/*
 * Builds the app together with the bench pages, serves it from an office in this process, and
 * prints a table of medians followed by single facts. The modules that need tsx are imported
 * dynamically, because static imports would load before `install()` and `register()` have run.
 * Each timing starts its own browser, and one ends before the next begins, so that they don't
 * compete for the processor. Failures are collected on the way and printed after the table.
 */
import './node-version.mjs'
import { facts, settle, times, watchPaint } from './bench/figures.mjs'
import { openPlainBrowser } from './bench/plain-browser.mjs'
import { missingForBrowser } from './chromium.mjs'
import { giveUp, install } from './prepare.mjs'

install()
const missing = missingForBrowser()
if (missing) giveUp(missing)
const { register } = await import('tsx/esm/api')
register()
const { build } = await import('vite')
const { drawingAddress } = await import('../backoffice/core/addresses.ts')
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

const names = ['red-apple', 'running-shoe', 'teapot', 'headphone', 'dress', 'lipstick']
/**
 * Picture 7 is `names[7 % 6]`, a running shoe, with 7 * 40 = 280 as its number, so a name that
 * comes again gets another number.
 */
const pictures = Array.from({ length: 18 }, (_, n) => drawingAddress(names[n % names.length], n * 40))

console.log('Building the app with the pages of the bench …')
await build({
  logLevel: 'error',
  build: { outDir: folder, emptyOutDir: true },
  define: { benchPictures: JSON.stringify(pictures) },
  plugins: [benchPages],
})
const office = new Office()
const { url, close } = await createServer(office, { app: folder })

/** Opens the app on a phone, with a user if `account` is given. */
async function openApp(phone, slowDown, account) {
  // Must come before the first document opens: `window.until`, awaited below, is defined by
  // `watchPaint`.
  await phone.runFirst(watchPaint)
  await phone.slowDown(slowDown)
  await settle(phone, account && loggedIn(office, account))
  await phone.open('/')
  await phone.evaluate(() => window.until(() => window.phone?.open))
}

/**
 * Takes the upper middle: index 7 of 15 values, index 2 of 4.
 */
const median = (values) => values.toSorted((a, b) => a - b)[values.length >> 1]

async function measure({ run, account }, slowDown) {
  const phone = await openPlainBrowser(url)
  try {
    await openApp(phone, slowDown, account)
    const values = []
    for (let i = 0; i < runs + 2; i++) values.push(await run(phone))
    // Leaves out the first two runs, which are slower.
    return `${Math.round(median(values.slice(2)))} ms`
  } finally {
    await phone.close()
  }
}

const row = (title, ...cells) => console.log(title.padEnd(48) + cells.map((cell = '') => cell.padStart(14)).join(''))

const failures = []

/** If a measurement fails, the others go on. */
const tell = (title, figure) =>
  figure.catch(({ message }) => {
    failures.push(`${title}: ${message.split('\n')[0]}`)
    return 'failed'
  })

row(`\nMedians of ${runs} runs`, 'full speed', 'goal', 'fourfold slow', 'goal')
for (const time of times) {
  // Goals of [16, 45] become "16 ms" and "45 ms". A goal that isn't given stays `undefined`, which
  // `row` prints as a blank cell.
  const [goal, slowGoal] = time.goals?.map((ms) => `${ms} ms`) ?? []
  const measured = (slowDown) => tell(time.title, measure(time, slowDown))
  row(time.title, await measured(1), goal, await measured(4), slowGoal)
}
for (const { title, run } of [...facts, ...officeFacts]) {
  const fact = await tell(title, run({ url, folder }))
  console.log(title.padEnd(52) + fact)
}
for (const failure of failures) console.error(failure)

await close()
