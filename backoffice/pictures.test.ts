/*
 * These tests call the drawing functions directly and the routes through `pictures.request`, so no
 * server has to listen. The route tests build an address with core/addresses.ts, take out its
 * `pic` part to match the paths in picture-routes.ts, and look at the status or the bytes.
 * Drawings outlast a single request, so tests that need one not drawn before put a random UUID in
 * it.
 */
import sharp from 'sharp'
import { expect, it, vi } from 'vitest'
import { avatarAddress, bannerAddress, drawingAddress } from './core/addresses.ts'
import { cached } from './drawing/cache.ts'
import { forAsker, inTurn } from './drawing/turns.ts'
import { pictures } from './picture-routes.ts'
import { banner, goodsPicture, poster } from './pictures.ts'

it('has no picture for names that aren’t in the set of illustrations', async () => {
  for (const name of ['no-such-thing', '../../package', '']) expect(await goodsPicture(name, 10)).toBeUndefined()
})

it('draws pictures only in a few widths', async () => {
  const widthOf = async (asked: number) => (await sharp(await goodsPicture('teapot', 210, asked)).metadata()).width
  // The next width up is taken: 1 gives 160 and 333.4 gives 400. No width is >= 99999, and every
  // comparison with NaN is false, so both fall back to 750.
  expect(await Promise.all([1, 333.4, 99999, NaN].map(widthOf))).toEqual([160, 400, 750, 750])
})

it('draws a picture once for several requests at the same time', async () => {
  const draw = vi.fn(async () => Buffer.from('drawn'))
  const what = { test: crypto.randomUUID() }
  const shown = await Promise.all([1, 2, 3].map(() => cached(what, draw)))
  expect(shown.map(String)).toEqual(['drawn', 'drawn', 'drawn'])
  expect(draw).toHaveBeenCalledOnce()
})

it('draws texts with markup and control characters', async () => {
  // Besides markup, this has a NUL and half a surrogate pair, neither of which XML allows even
  // when escaped.
  const title = '</text><b a="1"> & \u0000\ud800 很长很长的标题'.repeat(3)
  const drawn = await banner({ title, emoji: 'wrapped-gift', hue: 20, width: 300, height: 100 })
  const shared = await poster({ picture: drawn, title, price: '9.9', link: 'https://example.com/?id=1&from=2' })
  expect((await sharp(shared).metadata()).format).toBe('jpeg')
})

it('shortens long texts in addresses', async () => {
  const ask = async (title: string) => {
    const address = bannerAddress({ title, emoji: 'wrapped-gift', hue: 20, width: 300, height: 100 })
    const response = await pictures.request(address.replace('pic', ''))
    return Buffer.from(await response.arrayBuffer())
  }
  // `words` in picture-routes.ts leaves 40 characters of the 1000, so both addresses show the same
  // banner.
  expect(await ask('券'.repeat(1000))).toEqual(await ask('券'.repeat(40)))
})

it('draws new words and colours only at addresses that the server has made', async () => {
  const made = bannerAddress({ title: crypto.randomUUID(), emoji: 'wrapped-gift', hue: 20, width: 300, height: 100 })
  const ask = async (address: string) => (await pictures.request(address.replace('pic', ''))).status
  const unsealed = made.replace(/&seal=.*/, '')
  // These must be asked before the sealed address. Once that has been drawn, the unsealed one is
  // answered with 200 too, as the next line expects.
  expect([await ask(unsealed), await ask(made.replace('hue=20', 'hue=21'))]).toEqual([404, 404])
  expect([await ask(`${made}_310x310.jpg`), await ask(unsealed)]).toEqual([200, 200])

  const addresses = [drawingAddress('abacus', 124), avatarAddress('abacus', 124)]
  for (const address of addresses)
    expect([await ask(address), await ask(address.replace('124', '123'))]).toEqual([200, 404])
})

it('doesn’t draw a picture if the request was cancelled', async () => {
  let finish = () => {}
  const busy = new Promise<void>((done) => (finish = done))
  // Neither ends before `finish`, so the visitor's drawing is still waiting when its request is
  // aborted.
  const others = [1, 2].map(() => inTurn(() => busy))
  const visitor = new AbortController()
  const draw = vi.fn()
  const asked = forAsker({ signal: visitor.signal }, () => inTurn(draw))
  visitor.abort()
  await expect(asked).rejects.toThrow()
  finish()
  // Only after these have ended could a waiting drawing get its turn, so checking `draw` earlier
  // would prove little.
  await Promise.all(others)
  expect(draw).not.toHaveBeenCalled()
})
