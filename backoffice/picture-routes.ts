import { Hono } from 'hono'
import type { Context } from 'hono'
import { avatar, banner, goodsPicture, icon, lettering, sign } from './pictures.ts'

/** Taobao's pictures are asked for with the thumbnail's size at their end: `….webp_310x310.jpg`. */
const plain = (text = '') => text.replace(/_\d+x\d+\.jpg$/, '')

const hueOf = (file: string) => Number.parseInt(file) || 0

const pixels = (text: string, otherwise: number) => Math.min(Math.max(Number(text) || otherwise, 50), 1600)

/** A drawing is named by all that it shows, so it never changes. */
async function show(c: Context, drawing: Promise<Buffer | undefined>) {
  const picture = await drawing
  if (!picture) return c.notFound()
  return c.body(new Uint8Array(picture), 200, {
    'content-type': 'image/webp',
    'cache-control': 'public, max-age=86400',
  })
}

/** The pictures that this server draws; core/addresses.ts makes their addresses. */
export const pictures = new Hono()

pictures.get('/static/avatar/:name/:hue', (c) => show(c, avatar(c.req.param('name'), hueOf(c.req.param('hue')))))

pictures.get('/static/icon/:file', (c) =>
  show(c, icon(plain(c.req.param('file')).replace(/\.webp$/, ''), Number(plain(c.req.query('w')) || 160))),
)

pictures.get('/static/banner.webp', (c) => {
  const { title = '', subtitle, button, emoji = '', hue, width, height } = c.req.query()
  const size = { width: pixels(width, 1030), height: pixels(plain(height), 430) }
  return show(c, banner({ title, subtitle, button, emoji, hue: Number(hue) || 0, ...size }))
})

const showDrawing = (c: Context, drawing: string | undefined) =>
  drawing
    ? c.body(drawing, 200, { 'content-type': 'image/svg+xml', 'cache-control': 'public, max-age=86400' })
    : c.notFound()

pictures.get('/static/sign/:name/:color', (c) =>
  showDrawing(c, sign(c.req.param('name'), c.req.param('color').replace(/\.svg$/, ''))),
)

pictures.get('/static/lettering.svg', (c) => {
  const { content = '', color = '333333', ground, groundEnd } = c.req.query()
  return showDrawing(c, lettering({ content, color, ground, groundEnd }))
})

pictures.get('/:name/:hue', (c) => {
  const thumbnail = /_(\d+)x\d+\.jpg$/.exec(c.req.url)?.[1]
  const width = Number(thumbnail ?? c.req.query('w')) || 750
  return show(c, goodsPicture(c.req.param('name'), hueOf(c.req.param('hue')), width))
})
