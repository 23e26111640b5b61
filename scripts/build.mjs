/* Builds the app into dist/, unless the sources and settings are the same as before. */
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
      rolldownOptions: { checks: { bundlerTimings: false } },
    },
  }).catch(({ message }) => {
    console.error(message)
    process.exit(1)
  })

  // Open apps load more pages later. So the files of earlier builds stay until they have been out of date for a day.
  const former = existsSync('dist') ? filesBelow('dist') : []
  const builtAt = (file) => statSync(file).mtimeMs
  const newest = Math.max(...former.map(builtAt).filter((time) => time < Date.now() - day))
  for (const file of former) if (builtAt(file) < newest - day) rmSync(file)
  for (const part of ['code', '']) cpSync(join(fresh, part), join('dist', part), { recursive: true })
  rmSync(fresh, { recursive: true })
  writeFileSync(stamp, state)
}
