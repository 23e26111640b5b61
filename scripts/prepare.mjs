import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import { dirname } from 'node:path'
import { fileURLToPath } from 'node:url'

process.chdir(dirname(dirname(fileURLToPath(import.meta.url))))

/** Runs a command without which nothing can go on. */
function need(command) {
  const { status } = spawnSync(command, { shell: true, stdio: 'inherit' })
  if (status !== 0) process.exit(status ?? 1)
}

const packages = (file) => (existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')).packages : {})

/** Installs the packages of package-lock.json, unless they are all there. */
export function install() {
  const there = packages('node_modules/.package-lock.json')
  const isMissing = ([path, { version, optional }]) => path && !optional && there[path]?.version !== version
  if (!Object.entries(packages('package-lock.json')).some(isMissing)) return
  console.log('Installing packages …')
  need('npm ci --include=dev --no-audit --no-fund --loglevel=error')
}

export const build = () => need('node scripts/build.mjs')
