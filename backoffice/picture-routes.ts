import { Hono } from 'hono'
import type { Context, Next } from 'hono'
import { inviteAddress, isSealed } from './core/addresses.ts'
import { drawsText } from './drawing/font.mjs'
import { forAsker, inTurn } from './drawing/turns.ts'
import {
  avatar,
  backdrop,
  banner,
  brandMark,
  codePicture,
  goodsPicture,
  icon,
  invitation,
  lettering,
  licence,
  robotPoster,
  shopFront,
  sign,
  studio,
} from './pictures.ts'

/** Removes the thumbnail size that the app adds to the addresses of Taobao's pictures: `….webp_310x310.jpg`. */
const plain = (text = '') => text.replace(/_\d+x\d+\.jpg$/, '')

const hueOf = (text = '') => (Number.parseInt(text) || 0) % 360

const pixels = (text: string, otherwise: number) => Math.round(Math.min(Math.max(Number(text) || otherwise, 50), 1600))

/** Cuts a text for a picture: long ones can't be read there, and take long to draw. */
const words = (text = '') => [...text.slice(0, 100)].slice(0, 40).join('')

/**
 * Browsers may keep a drawing, because its address has everything that it shows. Without a font, texts are drawn as boxes,
 * and these drawings aren't kept.
 */
export const forADay = () => ({ 'cache-control': drawsText() ? 'public, max-age=86400' : 'no-store' })

export function show(c: Context, drawing: Buffer | string | undefined, type = 'image/webp') {
  if (!drawing) return c.notFound()
  const headers = { 'content-type': type, ...forADay() }
  return c.body(typeof drawing === 'string' ? drawing : new Uint8Array(drawing), 200, headers)
}

/** Codes with longer texts are too fine for a camera. */
const longestCode = 500

const textIn = (address = '') => (URL.canParse(address) ? new URL(address).searchParams.get('text') : null) ?? ''

/** Stops drawing when the client has closed the request. */
export const whileAwaited = (c: Context, next: Next) => forAsker({ signal: c.req.raw.signal }, next)

/** Draws pictures that the app requests at the address of the calls. */
export async function codes(c: Context, next: Next) {
  const { s, url, image } = c.req.query()
  if (s === '/index/common/createQrcode' && url)
    return show(c, await inTurn(() => codePicture(url.slice(0, longestCode))), 'image/png')
  // `image` is the address of a code. Its text is drawn again, as the server must not fetch addresses from outside.
  const text = s === '/newapi/billing_robot/establishPoster' && textIn(image)
  return text ? show(c, await inTurn(() => robotPoster(text.slice(0, longestCode))), 'image/jpeg') : next()
}

/** The pictures that this server draws. core/addresses.ts makes their addresses. */
export const pictures = new Hono()

/** Draws new pictures only for addresses that this server has made. Otherwise anybody could have any number drawn. */
const onlySealed = (c: Context, next: Next) =>
  forAsker({ signal: c.req.raw.signal, isStranger: !isSealed(plain(c.req.url)) }, next)
pictures.use('/static/*', onlySealed)

pictures.get('/static/avatar/:name/:hue', async (c) =>
  show(c, await avatar(c.req.param('name'), hueOf(c.req.param('hue')))),
)

pictures.get('/static/icon/:file', async (c) =>
  show(c, await icon(c.req.param('file').split('.')[0], Number(plain(c.req.query('w')) || 160))),
)

pictures.get('/static/banner.webp', async (c) => {
  const { title, subtitle, button, emoji = '', hue, width, height } = c.req.query()
  const texts = { title: words(title), subtitle: words(subtitle), button: words(button) }
  const size = { width: pixels(width, 1030), height: pixels(plain(height), 430) }
  return show(c, await banner({ ...texts, emoji, hue: hueOf(hue), ...size }))
})

pictures.get('/static/backdrop.webp', async (c) =>
  show(c, await backdrop({ emoji: c.req.query('emoji') ?? '', hue: hueOf(c.req.query('hue')) })),
)

pictures.get('/static/studio.webp', async (c) => {
  const { host = '', emoji = '', hue } = c.req.query()
  return show(c, await studio({ host, emoji, hue: hueOf(hue) }))
})

pictures.get('/static/invitation.jpg', async (c) => {
  const { title, subtitle, emoji = '', hue, name, code, to, link: page } = c.req.query()
  const texts = { title: words(title), subtitle: words(subtitle), name: words(name), code: words(code), to: words(to) }
  const { href: siteUrl } = new URL('/', c.req.url)
  const link = page ? siteUrl + page : inviteAddress(siteUrl, texts.code)
  return show(c, await inTurn(() => invitation({ ...texts, emoji, hue: hueOf(hue), link })), 'image/jpeg')
})

pictures.get('/static/brand.webp', async (c) => {
  const { name, since, hue } = c.req.query()
  return show(c, await brandMark({ name: words(name), since: words(since), hue: hueOf(hue) }))
})

pictures.get('/static/front.webp', async (c) => {
  const { name, emoji = '', hue } = c.req.query()
  return show(c, await shopFront({ name: words(name), emoji, hue: hueOf(plain(hue)) }))
})

pictures.get('/static/licence.webp', async (c) => {
  const { name, line, address, number } = c.req.query()
  return show(
    c,
    await licence({ name: words(name), line: words(line), address: words(address), number: words(number) }),
  )
})

pictures.get('/static/code.png', async (c) =>
  show(c, await inTurn(() => codePicture((c.req.query('text') ?? '').slice(0, longestCode))), 'image/png'),
)

pictures.get('/static/sign/:name/:color', (c) =>
  show(c, sign(c.req.param('name'), c.req.param('color').replace(/\.svg$/, '')), 'image/svg+xml'),
)

pictures.get('/static/lettering.svg', (c) => {
  const { content, color = '333333', ground, groundEnd } = c.req.query()
  return show(c, lettering({ content: words(content), color, ground, groundEnd }), 'image/svg+xml')
})

pictures.get('/:name/:hue', onlySealed, async (c) => {
  const thumbnail = /_(\d+)x\d+\.jpg$/.exec(c.req.url)?.[1]
  const width = Number(thumbnail ?? c.req.query('w')) || 750
  return show(c, await goodsPicture(c.req.param('name')!, hueOf(c.req.param('hue')), width))
})
