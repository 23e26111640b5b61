import { spawnSync } from 'node:child_process'
import { accessSync, constants, existsSync, readFileSync } from 'node:fs'
import { dirname, resolve } from 'node:path'
import { fileURLToPath } from 'node:url'

process.chdir(dirname(dirname(fileURLToPath(import.meta.url))))

/** Prints a message for the user and ends the process. */
export function giveUp(message, status = 1) {
  console.error(message)
  process.exit(status)
}

/** The files of the app belong to the user who has started it first. Some have secrets, so other users can't read them. */
const kept = ['.data', '.build-key', '.data/build-key', '.data/office.db', 'dist']
/** Missing files are made in their folder, so that has to be writable. */
const places = kept.map((path) => (existsSync(path) ? path : dirname(path)))
for (const path of places.filter((path) => existsSync(path))) {
  try {
    accessSync(path, constants.R_OK | constants.W_OK)
  } catch {
    giveUp(`${resolve(path)} belongs to another user. Start the app as that user, or make the folder your own.`)
  }
}

const packages = (file) => (existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')).packages : {})

/** The C library of this machine, by its name in package-lock.json. */
function libc() {
  process.report.excludeNetwork = true
  return process.report.getReport().header.glibcVersionRuntime ? 'glibc' : 'musl'
}

/** Whether this machine needs a package. Compiled packages are optional, with one for each system. */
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
  // If the download of an optional package fails, npm still reports a success.
  const lost = missingPackages()
  if (lost.length) giveUp(`npm could not fetch ${lost.join(', ')}. Try again when the network is better.`)
}

export function build() {
  const { status } = spawnSync(process.execPath, ['scripts/build.mjs'], { stdio: 'inherit' })
  if (status !== 0) process.exit(status ?? 1)
}
