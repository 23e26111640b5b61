import sharp from 'sharp'
import { cutOut } from './drawing/illustrations.ts'
import { cached } from './drawing/cache.ts'
import { svg } from './drawing/svg.ts'

export { backdrop } from './drawing/backdrop.ts'
export { banner } from './drawing/banner.ts'
export { brandMark } from './drawing/brand-mark.ts'
export { codePicture, invitation, poster } from './drawing/posters.ts'
export { licence } from './drawing/licence.ts'
export { robotPoster } from './drawing/robot-poster.ts'
export { shopFront } from './drawing/shop-front.ts'
export { shopPoster, type ShopPoster } from './drawing/shop-poster.ts'
export { lettering, sign } from './drawing/signs.ts'
export { studio } from './drawing/studio.ts'

/** Pictures are drawn in these widths. The browser scales them to others. */
const widths = [160, 310, 400, 750]

const nextWidth = (asked: number) => widths.find((width) => width >= asked) ?? 750

/** A background with light from the upper left and the shadow of an object in the middle. */
const ground = (hue: number, width: number, object: { width: number; height: number }) =>
  svg(
    width,
    width,
    `<radialGradient id="light" cx=".35" cy=".25" r=".99">
       <stop stop-color="hsl(${hue}, 80%, 97%)"/><stop offset="1" stop-color="hsl(${hue}, 60%, 88%)"/>
     </radialGradient>
     <radialGradient id="shadow">
       <stop stop-color="hsl(${hue}, 40%, 35%)" stop-opacity=".34"/>
       <stop offset=".5" stop-color="hsl(${hue}, 40%, 35%)" stop-opacity=".13"/>
       <stop offset="1" stop-color="hsl(${hue}, 40%, 35%)" stop-opacity="0"/>
     </radialGradient>
     <rect width="${width}" height="${width}" fill="url(#light)"/>
     <ellipse cx="${width / 2}" cy="${(width + object.height) / 2}" rx="${object.width * 0.56}" ry="${width * 0.045}" fill="url(#shadow)"/>`,
  )

const onGround = (name: string, hue: number, width: number, share: number) =>
  cached({ name, hue, width, share }, async () => {
    const object = await cutOut(name, Math.round(width * share))
    if (!object) return
    return sharp(Buffer.from(ground(hue, width, object)))
      .composite([{ input: object.picture }])
      .webp({ quality: 86 })
      .toBuffer()
  })

/** A goods picture: an illustration on a background of the colour `hue`, as WebP; `undefined` for an unknown name. */
export const goodsPicture = (name: string, hue: number, width = 400) => onGround(name, hue, nextWidth(width), 0.54)

/** The picture of a user. */
export const avatar = (name: string, hue: number) => onGround(name, hue, 200, 0.66)

/** An illustration without a background, for the icons of page designs. */
export const icon = (name: string, width = 160) => {
  const size = nextWidth(width)
  return cached({ icon: name, size }, async () => {
    const object = await cutOut(name, size)
    if (!object) return
    return sharp({ create: { width: size, height: size, channels: 4, background: 'transparent' } })
      .composite([{ input: object.picture }])
      .webp({ quality: 86 })
      .toBuffer()
  })
}
