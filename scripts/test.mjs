import './node-version.mjs'
import { spawn, spawnSync } from 'node:child_process'
import { existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { delimiter, join, resolve } from 'node:path'
import { stripVTControlCharacters } from 'node:util'
import { debianInstall, missingForBrowser } from './chromium.mjs'
import { giveUp, install } from './prepare.mjs'

install()
if (missingForBrowser() && debianInstall) {
  console.log('Installing Chromium …')
  spawnSync(debianInstall, { shell: true, env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } })
}
const missing = missingForBrowser()
if (missing) giveUp(missing)

const reports = mkdtempSync(join(tmpdir(), 'reports-'))
const unitReport = join(reports, 'unit.json')
const journeysReport = join(reports, 'journeys.json')

const env = {
  ...process.env,
  PLAYWRIGHT_JSON_OUTPUT_FILE: journeysReport,
  PATH: [resolve('node_modules/.bin'), process.env.PATH].join(delimiter),
}

const total = { passed: 0, failed: 0 }

/** Runs one check and prints the result, with the whole output if it failed. `count` reads the numbers in a report. */
async function check(title, command, count) {
  const start = Date.now()
  const child = spawn(command, { shell: true, env, stdio: ['ignore', 'pipe', 'pipe'] })
  let output = ''
  for (const stream of [child.stdout, child.stderr]) stream.setEncoding('utf8').on('data', (text) => (output += text))
  const isFine = await new Promise((done) => child.on('close', (code) => done(code === 0)))

  const { passed = 0, failed = 0, note = '' } = count?.() ?? {}
  total.passed += passed
  total.failed += isFine ? failed : Math.max(failed, 1)
  const outcome = passed + failed ? `${passed} passed, ${failed} failed${note}` : isFine ? 'fine' : 'failed'
  console.log(`${isFine ? '✓' : '✗'} ${title.padEnd(10)} ${outcome} (${Math.round((Date.now() - start) / 1000)} s)`)
  if (!isFine) console.log(`\n${stripVTControlCharacters(output)}`)
  return isFine
}

const read = (report) => (existsSync(report) ? JSON.parse(readFileSync(report, 'utf8')) : undefined)

function countUnits() {
  const report = read(unitReport)
  return report && { passed: report.numPassedTests, failed: report.numFailedTests }
}

function countJourneys() {
  const { expected = 0, flaky = 0, unexpected = 0 } = read(journeysReport)?.stats ?? {}
  return { passed: expected + flaky, failed: unexpected, note: flaky ? `, ${flaky} at the second try` : '' }
}

/** Journeys need the built app. They depend on time, so they run after all other checks. */
const build = check('build', 'node scripts/build.mjs')

await Promise.all([
  check('unit tests', `vitest run --reporter=dot --reporter=json --outputFile.json="${unitReport}"`, countUnits),
  check('types', 'vue-tsc --noEmit'),
  check('linter', 'eslint . --max-warnings 0'),
  check('format', 'prettier --check .'),
])
if (await build) await check('journeys', 'playwright test --reporter=dot,json', countJourneys)

rmSync(reports, { recursive: true })
console.log(`\n${total.passed} passed, ${total.failed} failed`)
process.exitCode = total.failed ? 1 : 0
