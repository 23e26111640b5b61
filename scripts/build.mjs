/* Builds the app into dist/, unless what is there was made of these very sources and settings. */
import { createHash } from 'node:crypto'
import { cpSync, existsSync, readFileSync, readdirSync, rmSync, statSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { register } from 'tsx/esm/api'
import { build } from 'vite'

register()
const { buildSettings } = await import('../config/settings.ts')

const inputs = ['src', 'assets', 'config', 'index.html', 'page.html', 'vite.config.ts', 'package-lock.json']
const stamp = 'dist/.made-of'
const day = 24 * 60 * 60 * 1000

const filesBelow = (path) =>
  statSync(path).isDirectory() ? readdirSync(path).flatMap((name) => filesBelow(join(path, name))) : [path]

const files = inputs.flatMap(filesBelow).map((file) => [file, statSync(file).mtimeMs])
const state = createHash('sha256')
  .update(JSON.stringify([buildSettings(), files]))
  .digest('hex')

if (!existsSync(stamp) || readFileSync(stamp, 'utf8') !== state) {
  console.log('Building the app …')
  const fresh = `.cache/build-${process.pid}`
  await build({
    logLevel: 'warn',
    build: {
      outDir: fresh,
      emptyOutDir: true,
      // How long its parts take says nothing to whoever starts the app.
      rolldownOptions: { checks: { bundlerTimings: false } },
    },
  }).catch(({ message }) => {
    console.error(message)
    process.exit(1)
  })

  // An app that is open loads its pages when it needs them, so their older code stays for a day after it was replaced. What
  // was the newest a day ago may have been in use until now.
  const former = existsSync('dist') ? filesBelow('dist') : []
  const builtAt = (file) => statSync(file).mtimeMs
  const newest = Math.max(...former.map(builtAt).filter((time) => time < Date.now() - day))
  for (const file of former) if (builtAt(file) < newest - day) rmSync(file)
  for (const part of ['code', '']) cpSync(join(fresh, part), join('dist', part), { recursive: true })
  rmSync(fresh, { recursive: true })
  writeFileSync(stamp, state)
}
