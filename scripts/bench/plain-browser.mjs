import { spawn } from 'node:child_process'
import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { findChromium } from '../chromium.mjs'

/**
 * A browser of a phone's size in which nothing runs but the app. The tool of the journeys gives each page a script context
 * of its own beside the app's: that takes as much memory as a third of a page, and time whenever one opens.
 */
export async function openPlainBrowser(url) {
  const folder = mkdtempSync(join(tmpdir(), 'bench-'))
  const options = ['--headless', '--no-sandbox', '--remote-debugging-pipe', `--user-data-dir=${folder}`]
  const browser = spawn(findChromium(), [...options, 'about:blank'], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe', 'pipe'],
  })
  const [, , , input, output] = browser.stdio

  /** Who waits for which answer. */
  const waiting = new Map()
  let rest = ''
  output.setEncoding('utf8').on('data', (text) => {
    const messages = (rest + text).split('\0')
    rest = messages.pop()
    for (const { id, result, error } of messages.map((message) => JSON.parse(message))) {
      waiting.get(id)?.(result ?? Promise.reject(new Error(error?.message)))
      waiting.delete(id)
    }
  })

  let lastId = 0
  const send = (method, params = {}, sessionId) =>
    new Promise((resolve) => {
      waiting.set(++lastId, resolve)
      input.write(`${JSON.stringify({ id: lastId, method, params, sessionId })}\0`)
    })

  const { targetInfos } = await send('Target.getTargets')
  const { targetId } = targetInfos.find(({ type }) => type === 'page')
  const { sessionId } = await send('Target.attachToTarget', { targetId, flatten: true })
  const tell = (method, params) => send(method, params, sessionId)
  await tell('Page.enable')
  await tell('Emulation.setDeviceMetricsOverride', { width: 390, height: 844, deviceScaleFactor: 1, mobile: true })
  await tell('Emulation.setTouchEmulationEnabled', { enabled: true })

  return {
    /** Settles as soon as the document has begun. */
    open: (path) => tell('Page.navigate', { url: new URL(path, url).href }),
    slowDown: (rate) => tell('Emulation.setCPUThrottlingRate', { rate }),
    /** Has a function run in every document, before anything else. */
    runFirst: (run) => tell('Page.addScriptToEvaluateOnNewDocument', { source: `(${run})()` }),
    /** Runs a function in the page. It gets plain values and gives one. */
    async evaluate(run, ...values) {
      const expression = `(${run})(...${JSON.stringify(values)})`
      const options = { expression, awaitPromise: true, returnByValue: true }
      const { result, exceptionDetails } = await tell('Runtime.evaluate', options)
      if (exceptionDetails) throw new Error(exceptionDetails.exception?.description ?? exceptionDetails.text)
      return result.value
    },
    /** What the pages' processes use in kilobytes, scripts and drawings alike. */
    async memory() {
      await tell('HeapProfiler.collectGarbage')
      const { processInfo } = await send('SystemInfo.getProcessInfo')
      return processInfo
        .filter(({ type }) => type === 'renderer')
        .map(({ id }) => /RssAnon:\s+(\d+)/.exec(readFileSync(`/proc/${id}/status`, 'utf8')))
        .reduce((sum, [, kilobytes]) => sum + Number(kilobytes), 0)
    },
    async close() {
      const closed = new Promise((done) => browser.once('exit', done))
      await send('Browser.close')
      await closed
      rmSync(folder, { recursive: true, force: true })
    },
  }
}
