/*
 * Checks what a download reports and what it leaves in the file, with `fetch` stubbed. `start`
 * runs one download over an existing `cache/a.jpg` and then reads that file, so a failed download
 * must still show the old text.
 */
import { expect, test, vi } from 'vitest'
import { createDownloads } from './downloads'
import { createFiles } from './files'

const siteUrl = 'http://localhost/'

async function start(reply: () => Promise<Response>, online = () => true) {
  vi.stubGlobal('fetch', vi.fn(reply))
  const files = await createFiles({ load: async () => [['cache/a.jpg', '旧']], save: () => undefined })
  const percents: number[] = []
  const downloads = createDownloads({ online, siteUrl }, files)
  const result = await downloads.start({
    url: 'a.jpg',
    path: 'cache/a.jpg',
    onProgress: (percent) => percents.push(percent),
  })
  return { result, percents, kept: files.read('cache/a.jpg') }
}

const slices = (...texts: string[]) =>
  new ReadableStream({
    // Gives one slice for each pull, so the download receives three chunks and can report progress
    // between them.
    pull(stream) {
      const text = texts.shift()
      if (text) stream.enqueue(new TextEncoder().encode(text))
      else stream.close()
    },
  })

/**
 * Each character takes three bytes in UTF-8, nine in all. A body can be read only once, so each
 * call makes a new response.
 */
const file = () =>
  new Response(slices('一', '二', '三'), { headers: { 'content-length': '9', 'content-type': 'application/json' } })

test('tells whole per cents and keeps the file', async () => {
  const { result, percents, kept } = await start(async () => file())
  expect(result).toEqual({ state: 1, path: 'cache/a.jpg' })
  // 3 of 9 bytes are 33.3 per cent and 6 of 9 are 66.7: fractions are cut off, not rounded.
  expect(percents).toEqual([33, 66, 100])
  expect(kept).toBe('一二三')
})

test.each([
  ['the server has no such file', async () => new Response('', { status: 404 }), undefined, '下载失败（404）'],
  [
    'the browser refuses to load it',
    () => Promise.reject(new TypeError('Failed to fetch')),
    undefined,
    '下载失败，请稍后重试',
  ],
  ['the connection goes meanwhile', async () => file(), [true, true, false], '网络已断开'],
  ['there is no connection', async () => file(), [false], '当前无网络'],
])('fails with a reason and leaves the old file when %s', async (_, reply, connection, msg) => {
  // Each question about the connection uses up one answer of the row. When none are left, the
  // phone is online.
  const { result, kept } = await start(reply, () => connection?.shift() ?? true)
  expect(result).toEqual({ state: 0, msg })
  expect(kept).toBe('旧')
})
