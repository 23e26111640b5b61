/* Starts the app with its back office in one process: `npm start`. */
import { existsSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { isLocal, tellPhones } from './addresses.ts'
import { hasChineseFont, missingFont } from './drawing/font.mjs'
import {
  createServer,
  drawHome,
  followNews,
  gatherAudiences,
  inFolder,
  InUse,
  isFull,
  isGone,
  keepTidy,
  keepTime,
  Office,
  OtherRelease,
  Store,
  wakeFans,
} from './index.ts'

const path = (relative: string) => fileURLToPath(new URL(`../${relative}`, import.meta.url))

/** ADDRESS is where people reach the app when that isn't this server itself: HOST is meant for the one that they reach. */
const { HOST, PORT, PARTNERS, ADDRESS } = process.env
const host = ADDRESS ? undefined : HOST
const isChosen = Boolean(PORT)
/** In development there is no built app: it comes from the sources. */
const app = existsSync(path('dist')) ? path('dist') : undefined
/** Played for this machine only, unless somebody says otherwise: whoever reaches them can log in as anybody. */
const partners = PARTNERS === 'open' || isLocal(HOST)

const office = new Office(inFolder(path('.data/uploads')))
office.isPublic = true
const store = openStore()

/** Two servers would write over each other's records: the second one only says where the first one is. */
function openStore() {
  try {
    return new Store(office, path('.data'))
  } catch (failure) {
    if (isFull(failure)) console.error('The app could not start: the disk is full.')
    else if (failure instanceof InUse || failure instanceof OtherRelease) console.error(failure.message)
    else throw failure
    // Whoever only wants the app open has it. Whoever asked for a port hasn't.
    process.exit(failure instanceof InUse && !isChosen ? 0 : 1)
  }
}

/** Takes the next port when one is taken, unless somebody asked for just that one. */
async function start(port: number): ReturnType<typeof createServer> {
  try {
    return await createServer(office, { host, port, app, partners })
  } catch (failure) {
    const isTaken = (failure as NodeJS.ErrnoException).code === 'EADDRINUSE'
    if (!isTaken || isChosen || port >= 8180) throw failure
    return start(port + 1)
  }
}

// Before anybody can call: what happened meanwhile is told in its order.
await wakeFans(office)
const { url } = await start(isChosen ? Number(PORT) : 8080).catch((failure: Error) => {
  console.error(`The app could not start: ${failure.message}`)
  process.exit(1)
})
gatherAudiences(office)
keepTidy(office)
followNews(office)
keepTime(office)
store.announce(ADDRESS ?? url)
console.log(`小鹿返利 is open at ${url} – Ctrl+C closes it.`)
tellPhones(url, HOST)
void drawHome(office, url)
if (!hasChineseFont()) console.warn(`Pictures with texts show boxes. ${missingFont}`)

for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const)
  process.once(signal, () => {
    try {
      store.close()
    } catch (failure) {
      // What has been answered lies there already, unless somebody has removed it all.
      if (!isFull(failure) && !isGone(failure)) throw failure
    }
    process.exit()
  })
