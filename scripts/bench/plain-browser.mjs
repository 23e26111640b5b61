import { spawn } from 'node:child_process'
import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { findChromium } from '../chromium.mjs'

/**
 * Opens the app in a browser without Playwright. Playwright adds a script context to each page, which costs a third of a
 * page's memory, and time whenever one opens.
 */
export async function openPlainBrowser(url) {
  const folder = mkdtempSync(join(tmpdir(), 'bench-'))
  const options = ['--headless', '--no-sandbox', '--remote-debugging-pipe', `--user-data-dir=${folder}`]
  const browser = spawn(findChromium(), [...options, 'about:blank'], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe', 'pipe'],
  })
  const [, , , input, output] = browser.stdio

  /** The functions that take the answers, by message id. */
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
    /** Resolves when the document has begun to load. */
    open: (path) => tell('Page.navigate', { url: new URL(path, url).href }),
    slowDown: (rate) => tell('Emulation.setCPUThrottlingRate', { rate }),
    /** Runs a function in every new document before its scripts. */
    runFirst: (run) => tell('Page.addScriptToEvaluateOnNewDocument', { source: `(${run})()` }),
    /** Runs a function in the page. Its arguments and its result must be plain values. */
    async evaluate(run, ...values) {
      const expression = `(${run})(...${JSON.stringify(values)})`
      const options = { expression, awaitPromise: true, returnByValue: true }
      const { result, exceptionDetails } = await tell('Runtime.evaluate', options)
      if (exceptionDetails) throw new Error(exceptionDetails.exception?.description ?? exceptionDetails.text)
      return result.value
    },
    /** The memory of all page processes, in kilobytes. */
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
