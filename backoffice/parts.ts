import type { Context } from 'hono'

/**
 * Answers with a file, or with the part of it that was asked for. Players take a part at a time, and don't let one move
 * about in a video that comes only as a whole.
 */
export function part(c: Context, file: Uint8Array, more: Record<string, string>) {
  const headers = { 'accept-ranges': 'bytes', ...more }
  const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(c.req.header('range') ?? '') ?? []
  if (!from) return c.body(new Uint8Array(file), 200, headers)

  const start = Number(from)
  const end = Math.min(to ? Number(to) : Infinity, file.length - 1)
  if (start > end) return c.body(null, 416, { 'content-range': `bytes */${file.length}` })
  const range = { 'content-range': `bytes ${start}-${end}/${file.length}` }
  return c.body(new Uint8Array(file.subarray(start, end + 1)), 206, { ...headers, ...range })
}
