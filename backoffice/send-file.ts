import type { Context } from 'hono'

/** Answers with a file, or with the range that the request names. Players need ranges to jump within a video. */
export function sendFile(c: Context, content: Blob | Buffer, more: Record<string, string>) {
  const file = content instanceof Blob ? content : new Blob([content as BlobPart])
  const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(c.req.header('range') ?? '') ?? []
  const start = Number(from ?? 0)
  const end = Math.min(to ? Number(to) : Infinity, file.size - 1)
  if (from && start > end) return c.body(null, 416, { 'content-range': `bytes */${file.size}` })

  const headers = { 'accept-ranges': 'bytes', 'content-length': String(end - start + 1), ...more }
  const piece = file.slice(start, end + 1).stream()
  if (!from) return c.body(piece, 200, headers)
  return c.body(piece, 206, { ...headers, 'content-range': `bytes ${start}-${end}/${file.size}` })
}
