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

/** `npm run dev` sets ADDRESS: its own server listens on HOST then, and passes calls on to this one. */
const { HOST, PORT, PARTNERS, ADDRESS } = process.env
const host = ADDRESS ? undefined : HOST
const isChosen = Boolean(PORT)
/** `undefined` in development, where the app isn't built. */
const app = existsSync(path('dist')) ? path('dist') : undefined
/** Off if other machines can reach the server, because the partners let everybody log in as anybody. */
const partners = PARTNERS === 'open' || isLocal(HOST)

const office = new Office(inFolder(path('.data/uploads')))
office.isPublic = true
const store = openStore()

/** Only one server may use the records. A second one prints the address of the first and ends. */
function openStore() {
  try {
    return new Store(office, path('.data'))
  } catch (failure) {
    if (isFull(failure)) console.error('The app could not start: the disk is full.')
    else if (failure instanceof InUse || failure instanceof OtherRelease) console.error(failure.message)
    else throw failure
    // If the app is open already, this is a success, unless the user has asked for another port.
    process.exit(failure instanceof InUse && !isChosen ? 0 : 1)
  }
}

/** Tries the next port when one is taken, unless the user has chosen it. */
async function start(port: number): ReturnType<typeof createServer> {
  try {
    return await createServer(office, { host, port, app, partners })
  } catch (failure) {
    const isTaken = (failure as NodeJS.ErrnoException).code === 'EADDRINUSE'
    if (!isTaken || isChosen || port >= 8180) throw failure
    return start(port + 1)
  }
}

// Plays the time since the previous start before the first call can come.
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
      // All answered calls are on disk already, unless the folder was removed.
      if (!isFull(failure) && !isGone(failure)) throw failure
    }
    process.exit()
  })
