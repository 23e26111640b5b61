/* Starts the app with its back office in one process: `npm start`. */
import { existsSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { createServer, inFolder, keepOffice, Office, readOffice } from './index.ts'

const path = (relative: string) => fileURLToPath(new URL(`../${relative}`, import.meta.url))

const { HOST: host, PORT, PARTNERS } = process.env
const isChosen = Boolean(PORT)
/** In development there is no built app: it comes from the sources. */
const app = existsSync(path('dist')) ? path('dist') : undefined
/** Played for this machine only, unless somebody says otherwise: whoever reaches them can log in as anybody. */
const partners = PARTNERS === 'open' || undefined

const office = new Office(inFolder(path('.data/uploads')))
readOffice(office, path('.data/office.json'))
const writeOffice = keepOffice(office, path('.data/office.json'))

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

const { url } = await start(isChosen ? Number(PORT) : 8080).catch((failure: Error) => {
  console.error(`The app could not start: ${failure.message}`)
  process.exit(1)
})
console.log(`小鹿返利 is open at ${url} – Ctrl+C closes it.`)

for (const signal of ['SIGINT', 'SIGTERM'] as const)
  process.once(signal, () => {
    writeOffice()
    process.exit()
  })
