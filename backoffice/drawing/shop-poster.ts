import sharp from 'sharp'
import manifest from '../../config/manifest.json' with { type: 'json' }
import { qrCode } from './posters.ts'
import { glow, lines, svg, text } from './svg.ts'

export interface ShopPoster {
  name: string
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
function places(count: number) {
  const columns = count > 1 ? 2 : 1
  const size = (width - 2 * margin - (columns + 1) * inner) / columns
  return Array.from({ length: count }, (_, place) => ({
    size,
    left: margin + inner + (place % columns) * (size + inner),
    top: 360 + inner + Math.floor(place / columns) * (size + 112),
  }))
}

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
  const shown = places(goods.length)
  const last = shown.at(-1)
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
      .map((line, place) => text(375, 288 + place * 38, line, { size: 27, color: '#fff', anchor: 'middle' }))
      .join('')}
    ${last ? `<rect x="${margin}" y="360" width="${width - 2 * margin}" height="${bottom - 360}" rx="28" fill="#fff"/>` : ''}
    ${shown
      .map(({ left, top, size }, place) => {
        const [title] = lines(goods[place].title, size / 26, 1)
        return (
          text(left, top + size + 38, title, { size: 26, color: '#333' }) +
          text(left, top + size + 80, `￥${goods[place].price}`, { size: 34, color: red, bold: true })
        )
      })
      .join('')}
    <rect x="${margin}" y="${height - 220}" width="${width - 2 * margin}" height="180" rx="28" fill="#fff"/>
    ${text(76, height - 138, '长按识别，进店逛逛', { size: 34, color: '#333', bold: true })}
    ${text(76, height - 88, manifest.name, { size: 26, color: red })}
    ${qrCode(link, 546, height - 208, 156)}`

  const pictures = await Promise.all([
    rounded(avatar, avatarSize, avatarSize / 2),
    ...goods.map(({ picture }, place) => rounded(picture, Math.round(shown[place].size), 16)),
  ])
  const corner = [{ left: 375 - avatarSize / 2, top: 112 - avatarSize / 2 }, ...shown]
  return sharp(Buffer.from(svg(width, height, content)))
    .composite(
      pictures.map((input, place) => ({
        input,
        left: Math.round(corner[place].left),
        top: Math.round(corner[place].top),
      })),
    )
    .jpeg({ quality: 88 })
    .toBuffer()
}
