import './node-version.mjs'
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { readFileSync } from 'node:fs'
import { connect, createServer as listen } from 'node:net'
import { setTimeout as wait } from 'node:timers/promises'
import { install } from './prepare.mjs'

/** What the back office answers; all else comes from the sources. */
const answered = '^/(index\\.php|upload|pic|office|shopadmin|partners|robot-service)\\b'

async function freePort() {
  const socket = listen().listen(0, '127.0.0.1')
  await once(socket, 'listening')
  const { port } = socket.address()
  socket.close()
  return port
}

/** The back office starts anew when its sources change; calls that come meanwhile wait for it. */
async function untilOpen(port) {
  const socket = connect(port, '127.0.0.1')
  const isOpen = await once(socket, 'connect').then(
    () => true,
    () => false,
  )
  socket.destroy()
  if (!isOpen) return wait(100).then(() => untilOpen(port))
}

/** Where the app runs that has this folder's records, if one does. */
async function runningApp() {
  try {
    const address = readFileSync('.data/address', 'utf8')
    await fetch(address)
    return address
  } catch {
    return
  }
}

install()
const running = await runningApp()
if (running) {
  console.error(`The app is open already at ${running}. Close it first: both would write to the same records.`)
  process.exit(1)
}

const port = await freePort()
const { createServer } = await import('vite')
const app = await createServer({
  logLevel: 'warn',
  server: {
    host: process.env.HOST,
    port: Number(process.env.PORT ?? 5173),
    proxy: { [answered]: { target: `http://127.0.0.1:${port}`, ws: true, bypass: () => untilOpen(port) } },
  },
})
await app.listen()
const [address] = app.resolvedUrls.local

const office = spawn(process.execPath, ['node_modules/tsx/dist/cli.mjs', 'watch', 'backoffice/main.ts'], {
  env: { ...process.env, PORT: String(port), ADDRESS: address },
  // Its own address would only confuse; what goes wrong is told.
  stdio: ['ignore', 'ignore', 'inherit'],
})
console.log(`The app is open at ${address} and follows the sources. Ctrl+C closes it.`)

for (const signal of ['SIGINT', 'SIGTERM'])
  process.once(signal, () => {
    office.kill()
    process.exit()
  })
