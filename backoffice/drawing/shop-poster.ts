/*
 * Draws a poster whose height depends on the number of goods. `goodsBoxes` sets the places of the
 * pictures, and everything else follows from them: the white card, the titles and prices, the
 * footer and the total height. The texts, the areas and the QR code are one SVG; the avatar and
 * the goods are cut to round corners separately and then laid over it. Both steps use the same
 * boxes, which keeps each picture above its own title.
 */
import sharp from 'sharp'
import manifest from '../../config/manifest.json' with { type: 'json' }
import { qrCode } from './posters.ts'
import { glow, lines, svg, text } from './svg.ts'

export interface ShopPoster {
  name: string
  /**
   * If empty, a fixed sentence takes its place.
   */
  notice: string
  /** In any format that can be uploaded. */
  avatar: Buffer | Uint8Array
  /** One, two or four goods. */
  goods: { picture: Buffer; title: string; price: string }[]
  /** The content of the QR code. */
  link: string
  hue: number
}

const width = 750
const red = '#ff454d'
const margin = 40
const inner = 24
const avatarSize = 128

/** The position and size of each picture. There is room for two lines of text below it. */
function goodsBoxes(count: number) {
  const columns = count > 1 ? 2 : 1
  // One column gives 750 - 80 - 48 = 622; two give (750 - 80 - 72) / 2 = 299, with left edges at
  // 64 and 387.
  const size = (width - 2 * margin - (columns + 1) * inner) / columns
  return Array.from({ length: count }, (_, index) => ({
    size,
    left: margin + inner + (index % columns) * (size + inner),
    top: 360 + inner + Math.floor(index / columns) * (size + 112),
  }))
}

/**
 * A mask for `dest-in`, which keeps a picture only where the mask is opaque; its colour doesn't
 * matter. A radius of half the size makes a circle, as for the avatar.
 */
const corners = (size: number, radius: number) =>
  Buffer.from(svg(size, size, `<rect width="${size}" height="${size}" rx="${radius}" fill="#fff"/>`))

/** A picture with round corners. */
const rounded = (picture: Buffer | Uint8Array, size: number, radius: number) =>
  sharp(picture, { failOn: 'none' })
    .resize(size, size, { fit: 'cover' })
    .composite([{ input: corners(size, radius), blend: 'dest-in' }])
    .png()
    .toBuffer()

/** A poster of a user's small shop with some of its goods, as JPEG. */
export async function shopPoster({ name, notice, avatar, goods, link, hue }: ShopPoster): Promise<Buffer> {
  const boxes = goodsBoxes(goods.length)
  const last = boxes.at(-1)
  // The price stands 80 below the picture, so 100 leaves some room under it. Two goods give 384 +
  // 299 + 100 = 783 and a height of 1033. Without goods there is no card, and the height is 600.
  const bottom = last ? last.top + last.size + 100 : 360
  const height = bottom + (last ? 250 : 240)

  const content = `
    <linearGradient id="ground" x2="0" y2="1">
      <stop stop-color="hsl(${hue}, 100%, 66%)"/><stop offset="1" stop-color="hsl(${hue + 18}, 100%, 72%)"/>
    </linearGradient>
    <rect width="${width}" height="${height}" fill="url(#ground)"/>
    ${glow(375, 110, 420, 0.5)}
    <circle cx="375" cy="112" r="${avatarSize / 2 + 6}" fill="#fff"/>
    ${text(375, 238, name, { size: 46, color: '#fff', bold: true, anchor: 'middle', within: 650 })}
    ${lines(notice || '精选好物，放心买', 24, 2)
      .map((line, index) => text(375, 288 + index * 38, line, { size: 27, color: '#fff', anchor: 'middle' }))
      .join('')}
    ${last ? `<rect x="${margin}" y="360" width="${width - 2 * margin}" height="${bottom - 360}" rx="28" fill="#fff"/>` : ''}
    ${boxes
      .map(({ left, top, size }, index) => {
        const [title] = lines(goods[index].title, size / 26, 1)
        return (
          text(left, top + size + 38, title, { size: 26, color: '#333' }) +
          text(left, top + size + 80, `￥${goods[index].price}`, { size: 34, color: red, bold: true })
        )
      })
      .join('')}
    <rect x="${margin}" y="${height - 220}" width="${width - 2 * margin}" height="180" rx="28" fill="#fff"/>
    ${text(76, height - 138, '长按识别，进店逛逛', { size: 34, color: '#333', bold: true })}
    ${text(76, height - 88, manifest.name, { size: 26, color: red })}
    ${qrCode(link, 546, height - 208, 156)}`

  const pictures = await Promise.all([
    rounded(avatar, avatarSize, avatarSize / 2),
    ...goods.map(({ picture }, index) => rounded(picture, Math.round(boxes[index].size), 16)),
  ])
  // In the same order as `pictures`: the avatar first, then the goods. `Promise.all` keeps that
  // order, whichever picture is ready first.
  const positions = [{ left: 375 - avatarSize / 2, top: 112 - avatarSize / 2 }, ...boxes]
  return sharp(Buffer.from(svg(width, height, content)))
    .composite(
      pictures.map((input, index) => ({
        input,
        left: Math.round(positions[index].left),
        top: Math.round(positions[index].top),
      })),
    )
    .jpeg({ quality: 88 })
    .toBuffer()
}
