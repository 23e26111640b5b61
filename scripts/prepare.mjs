import { spawnSync } from 'node:child_process'
import { accessSync, constants, existsSync, readFileSync } from 'node:fs'
import { dirname, resolve } from 'node:path'
import { fileURLToPath } from 'node:url'

process.chdir(dirname(dirname(fileURLToPath(import.meta.url))))

/** Ends it all with a sentence for people. */
export function giveUp(message, status = 1) {
  console.error(message)
  process.exit(status)
}

/** What the app keeps belongs to whoever started it first; some of it is secret, and not for everybody to read. */
const kept = ['.data', '.build-key', '.data/build-key', '.data/office.db', 'dist']
/** What isn't there yet is made where it belongs. */
const places = kept.map((path) => (existsSync(path) ? path : dirname(path)))
for (const path of places.filter((path) => existsSync(path))) {
  try {
    accessSync(path, constants.R_OK | constants.W_OK)
  } catch {
    giveUp(`${resolve(path)} belongs to another user. Start the app as that user, or make the folder your own.`)
  }
}

const packages = (file) => (existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')).packages : {})

/** The C library of this machine, as packages name it. */
function libc() {
  process.report.excludeNetwork = true
  return process.report.getReport().header.glibcVersionRuntime ? 'glibc' : 'musl'
}

/** Compiled packages are optional, as there is one for each kind of machine. The one for this machine has to be there. */
function isNeeded({ optional, os, cpu, libc: [kind] = [] }) {
  if (!optional) return true
  if (!os?.includes(process.platform) || !cpu?.includes(process.arch)) return false
  return !kind || kind === libc()
}

/** The packages of package-lock.json that aren't installed. */
function missingPackages() {
  const there = packages('node_modules/.package-lock.json')
  return Object.entries(packages('package-lock.json'))
    .filter(([path, wanted]) => path && there[path]?.version !== wanted.version && isNeeded(wanted))
    .map(([path]) => path.replace(/^.*node_modules\//, ''))
}

/** Installs the packages of package-lock.json, unless they are all there. */
export function install() {
  if (!missingPackages().length) return
  console.log('Installing packages …')
  const command = 'npm ci --include=dev --include=optional --no-audit --no-fund --loglevel=error'
  const { status } = spawnSync(command, { shell: true, stdio: 'inherit' })
  if (status !== 0) giveUp('The packages could not be installed.', status ?? 1)
  // npm counts it as a success when one for this machine got lost on its way.
  const lost = missingPackages()
  if (lost.length) giveUp(`npm could not fetch ${lost.join(', ')}. Try again when the network is better.`)
}

export function build() {
  const { status } = spawnSync(process.execPath, ['scripts/build.mjs'], { stdio: 'inherit' })
  if (status !== 0) process.exit(status ?? 1)
}
