import sharp from 'sharp'
import { expect, it } from 'vitest'
import { pictures } from './picture-routes.ts'
import { banner, goodsPicture, poster } from './pictures.ts'

it('has no picture for names that the set does not know', async () => {
  for (const name of ['no-such-thing', '../../package', '']) expect(await goodsPicture(name, 10)).toBeUndefined()
})

it('keeps odd widths within bounds', async () => {
  const widthOf = async (asked: number) => (await sharp(await goodsPicture('teapot', 210, asked)).metadata()).width
  expect(await Promise.all([1, 333.4, 99999, NaN].map(widthOf))).toEqual([100, 333, 800, 400])
})

it('draws a picture once for all who ask at the same time', async () => {
  const asked = [1, 2, 3].map(() => goodsPicture('strawberry', 350, 120))
  expect(new Set(asked).size).toBe(1)
  expect(await asked[0]).toBeInstanceOf(Buffer)
})

it('shows any text as text', async () => {
  const title = '</text><b a="1"> & \u0000\ud800 很长很长的标题'.repeat(3)
  const drawn = await banner({ title, emoji: 'wrapped-gift', hue: 20, width: 300, height: 100 })
  const shared = await poster({ picture: drawn, title, price: '9.9', link: 'https://example.com/?id=1&from=2' })
  expect((await sharp(shared).metadata()).format).toBe('jpeg')
})

it('cuts the texts of addresses, so that nobody keeps the server busy or fills its disk', async () => {
  const ask = async (title: string) => {
    const response = await pictures.request(
      `/static/banner.webp?title=${encodeURIComponent(title)}&width=300&height=100`,
    )
    return Buffer.from(await response.arrayBuffer())
  }
  expect(await ask('券'.repeat(1000))).toEqual(await ask('券'.repeat(40)))
})
