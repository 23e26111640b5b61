import './node-version.mjs'
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { connect, createServer as listen } from 'node:net'
import { setTimeout as wait } from 'node:timers/promises'
import { install } from './prepare.mjs'

/** What the back office answers; all else comes from the sources. */
const answered = '^/(index\\.php|upload|pic|office|partners|robot-service)\\b'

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

install()
const port = await freePort()
const office = spawn(process.execPath, ['node_modules/tsx/dist/cli.mjs', 'watch', 'backoffice/main.ts'], {
  env: { ...process.env, HOST: '127.0.0.1', PORT: String(port) },
  // Its own address would only confuse; what goes wrong is told.
  stdio: ['ignore', 'ignore', 'inherit'],
})

const { createServer } = await import('vite')
const app = await createServer({
  logLevel: 'warn',
  server: {
    host: process.env.HOST,
    port: Number(process.env.PORT ?? 5173),
    proxy: { [answered]: { target: `http://127.0.0.1:${port}`, bypass: () => untilOpen(port) } },
  },
})
await app.listen()
console.log(`The app is open at ${app.resolvedUrls.local[0]} and follows the sources. Ctrl+C closes it.`)

for (const signal of ['SIGINT', 'SIGTERM'])
  process.once(signal, () => {
    office.kill()
    process.exit()
  })
