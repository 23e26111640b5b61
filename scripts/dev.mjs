import './node-version.mjs'
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { existsSync } from 'node:fs'
import { connect, createServer as listen } from 'node:net'
import { setTimeout as wait } from 'node:timers/promises'
import { giveUp, install } from './prepare.mjs'
import './end-with-npm.mjs'

/** The addresses that the back office answers. All others come from the sources. */
const answered = '^/(index\\.php|upload|pic|office|shopadmin|partners|robot-service)\\b'

async function freePort() {
  const socket = listen().listen(0, '127.0.0.1')
  await once(socket, 'listening')
  const { port } = socket.address()
  socket.close()
  return port
}

/** Waits until the back office answers. It restarts when its sources change. */
async function untilOpen(port) {
  const socket = connect(port, '127.0.0.1')
  const isOpen = await once(socket, 'connect').then(
    () => true,
    () => false,
  )
  socket.destroy()
  if (!isOpen) return wait(100).then(() => untilOpen(port))
}

install()
const { register } = await import('tsx/esm/api')
register()
const { tellPhones } = await import('../backoffice/addresses.ts')
const { Database, isInUse } = await import('../backoffice/store/database.ts')

const records = '.data/office.db'
try {
  if (existsSync(records)) new Database(records).close()
} catch (failure) {
  if (!isInUse(failure)) throw failure
  giveUp('The app is open already. Close it first: both would write to the same records.')
}

const { HOST, PORT } = process.env
const port = await freePort()
const { createServer } = await import('vite')
const app = await createServer({
  logLevel: 'warn',
  server: {
    host: HOST,
    port: Number(PORT || 5173),
    strictPort: Boolean(PORT),
    // `xfwd` tells the back office the address of the caller, which it needs to lock out only those who guess passwords.
    proxy: { [answered]: { target: `http://127.0.0.1:${port}`, ws: true, xfwd: true, bypass: () => untilOpen(port) } },
  },
})
await app.listen().catch(({ message }) => giveUp(`The app could not start: ${message}`))
const [address] = [...app.resolvedUrls.local, ...app.resolvedUrls.network]

// `end-with-npm.mjs` ends the back office when this process ends.
const watch = '--import ./scripts/end-with-npm.mjs node_modules/tsx/dist/cli.mjs watch backoffice/main.ts'
const office = spawn(process.execPath, watch.split(' '), {
  env: { ...process.env, PORT: String(port), ADDRESS: address },
  // Prints only errors, because users don't need its own address.
  stdio: ['ignore', 'ignore', 'inherit'],
})
console.log(`The app is open at ${address} and follows the sources. Ctrl+C closes it.`)
tellPhones(address, HOST)

for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'])
  process.once(signal, () => {
    office.kill()
    process.exit()
  })
