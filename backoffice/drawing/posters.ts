import encodeQR from 'qr'
import sharp from 'sharp'
import manifest from '../../config/manifest.json' with { type: 'json' }
import { centred, cutOut } from './illustrations.ts'
import { glow, lines, svg, text, widthOf } from './svg.ts'

const width = 750
const red = '#ff454d'

/** A QR code on a white square of `size` pixels. */
export function qrCode(content: string, x: number, y: number, size: number) {
  const code = encodeQR(content, 'raw', { ecc: 'medium', border: 3 })
  const dots = code.flatMap((row, top) => row.map((dark, left) => (dark ? `M${left} ${top}h1v1h-1z` : '')))
  return `<rect x="${x}" y="${y}" width="${size}" height="${size}" rx="12" fill="#fff"/>
    <path transform="translate(${x} ${y}) scale(${size / code.length})" shape-rendering="crispEdges" fill="#222" d="${dots.join('')}"/>`
}

/** A picture with only a QR code, as PNG. */
export const codePicture = (content: string, size = 600): Promise<Buffer> =>
  sharp(Buffer.from(svg(size, size, qrCode(content, 0, 0, size))))
    .flatten({ background: '#fff' })
    .png()
    .toBuffer()

interface Poster {
  /** The picture of the goods, in any format. */
  picture: Uint8Array
  title: string
  /** A text, in yuan. */
  price: string
  /** The former price. */
  before?: string
  /** What the coupon takes off. */
  coupon?: string
  /** The name of the platform that sells the goods. */
  platform?: string
  /** The content of the QR code. */
  link: string
}

/** A poster of some goods, as JPEG. Users save it and send it to friends. */
export async function poster({ picture, title, price, before, coupon, platform, link }: Poster): Promise<Buffer> {
  const height = 1180
  const tags = [coupon ? `${coupon}元券` : '', platform ?? ''].filter(Boolean)
  let right = 40
  const tagRow = tags.map((tag) => {
    const left = right
    const wide = widthOf(tag) * 26 + 32
    right += wide + 14
    return (
      `<rect x="${left}" y="880" width="${wide}" height="44" rx="8" fill="#ffeeee"/>` +
      text(left + 16, 911, tag, { size: 26, color: red })
    )
  })

  const content = [
    `<rect width="${width}" height="${height}" fill="#fff"/>`,
    text(40, 852, '￥', { size: 36, color: red, bold: true }),
    text(76, 852, price, { size: 64, color: red, bold: true }),
    before ? text(96 + widthOf(price) * 64, 852, `￥${before}`, { size: 28, color: '#999', strike: true }) : '',
    ...tagRow,
    ...lines(title, 14, 2).map((line, index) =>
      text(40, (tags.length ? 980 : 930) + index * 46, line, { size: 32, color: '#333' }),
    ),
    text(40, 1112, manifest.name, { size: 28, color: red, bold: true }),
    text(56 + widthOf(manifest.name) * 28, 1112, '领券购物 再拿返利', { size: 24, color: '#999' }),
    qrCode(link, 520, 868, 200),
    text(620, 1112, '长按识别购买', { size: 24, color: '#666', anchor: 'middle' }),
  ]
  const goods = await sharp(picture, { failOn: 'none' }).resize(width, width, { fit: 'cover' }).toBuffer()
  return sharp(Buffer.from(svg(width, height, content.join(''))))
    .composite([{ input: goods, left: 0, top: 0 }])
    .jpeg({ quality: 88 })
    .toBuffer()
}

export interface Invitation {
  title: string
  subtitle: string
  emoji: string
  hue: number
  /** The user who invites. */
  name: string
  /** The user's invitation code. */
  code: string
  /** The present that the friend gets with the code. Without one, the poster invites the friend to the app. */
  to?: string
  link: string
}

/** A poster with which users invite friends, as JPEG. */
export async function invitation({ title, subtitle, emoji, hue, name, code, to, link }: Invitation): Promise<Buffer> {
  const height = 1334
  const content = `
    <linearGradient id="ground" x2="0" y2="1">
      <stop stop-color="hsl(${hue}, 100%, 64%)"/><stop offset="1" stop-color="hsl(${hue + 20}, 100%, 62%)"/>
    </linearGradient>
    <rect width="${width}" height="${height}" fill="url(#ground)"/>
    ${glow(375, 640, 420, 0.55)}
    ${text(375, 190, title, { size: 72, color: '#fff', bold: true, anchor: 'middle', within: 650 })}
    ${text(375, 262, subtitle, { size: 34, color: '#fff', anchor: 'middle', within: 650 })}
    <rect x="40" y="1034" width="670" height="260" rx="28" fill="#fff"/>
    ${text(80, 1120, name, { size: 38, color: '#333', bold: true, within: 360 })}
    ${text(80, 1172, to ? `送你${to}` : `邀请你加入${manifest.name}`, { size: 28, color: '#666', within: 360 })}
    ${text(80, 1240, to ? `口令 ${code}` : `邀请码 ${code}`, { size: 32, color: red, bold: true, within: 360 })}
    ${qrCode(link, 470, 1060, 208)}`

  const picture = sharp(Buffer.from(svg(width, height, content)))
  const object = await cutOut(emoji, 480)
  if (object) picture.composite(centred(object, width / 2, 640))
  return picture.jpeg({ quality: 88 }).toBuffer()
}
