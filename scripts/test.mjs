import './node-version.mjs'
import { spawn } from 'node:child_process'
import { existsSync, mkdirSync, readFileSync, rmSync } from 'node:fs'
import { delimiter, resolve } from 'node:path'
import { debianInstall, missingForBrowser } from './chromium.mjs'
import { install } from './prepare.mjs'

install()
mkdirSync('.cache', { recursive: true })

const env = {
  ...process.env,
  DEBIAN_FRONTEND: 'noninteractive',
  PLAYWRIGHT_JSON_OUTPUT_FILE: resolve('.cache/journeys.json'),
  PATH: [resolve('node_modules/.bin'), process.env.PATH].join(delimiter),
}

const total = { passed: 0, failed: 0 }

/** Runs one check and tells how it went. `count` reads from its report how many tests passed and failed. */
async function check(title, command, count = () => ({ passed: 0, failed: 0 })) {
  const start = Date.now()
  const child = spawn(command, { shell: true, env, stdio: ['ignore', 'pipe', 'pipe'] })
  let output = ''
  for (const stream of [child.stdout, child.stderr]) stream.setEncoding('utf8').on('data', (text) => (output += text))
  const code = await new Promise((done) => child.on('close', done))

  const { passed, failed } = count()
  total.passed += passed
  total.failed += code ? Math.max(failed, 1) : failed
  const figures = passed + failed ? `${passed} passed, ${failed} failed` : code ? 'failed' : 'fine'
  console.log(`${code ? '✗' : '✓'} ${title.padEnd(12)} ${figures} (${Math.round((Date.now() - start) / 1000)} s)`)
  if (code) console.log(`\n${output}`)
  return !code
}

function report(file, read) {
  rmSync(file, { force: true })
  return () => (existsSync(file) ? read(JSON.parse(readFileSync(file, 'utf8'))) : { passed: 0, failed: 0 })
}

async function journeys() {
  const browser = missingForBrowser() && debianInstall ? check('Chromium', debianInstall) : true
  const [isBuilt] = await Promise.all([check('build', 'node scripts/build.mjs'), browser])
  const missing = missingForBrowser()
  if (missing) {
    console.log(`✗ journeys     ${missing}`)
    total.failed++
  } else if (isBuilt) {
    await check(
      'journeys',
      'playwright test --reporter=dot,json',
      report('.cache/journeys.json', ({ stats }) => ({
        passed: stats.expected + stats.flaky,
        failed: stats.unexpected,
      })),
    )
  }
}

await Promise.all([
  journeys(),
  check('types', 'vue-tsc --noEmit'),
  check('linter', 'eslint . --max-warnings 0'),
  check('format', 'prettier --check .'),
  check(
    'unit tests',
    'vitest run --reporter=dot --reporter=json --outputFile.json=.cache/unit.json',
    report('.cache/unit.json', ({ numPassedTests, numFailedTests }) => ({
      passed: numPassedTests,
      failed: numFailedTests,
    })),
  ),
])

console.log(`\n${total.passed} passed, ${total.failed} failed`)
process.exitCode = total.failed ? 1 : 0
