/*
 * Draws a poster in two layers: one SVG with the background, the white card, the texts and the QR
 * code, and over it the picture of the robot. If `cutOut` finds no illustration, the poster is
 * made without it.
 */
import sharp from 'sharp'
import manifest from '../../config/manifest.json' with { type: 'json' }
import { centred, cutOut } from './illustrations.ts'
import { qrCode } from './posters.ts'
import { glow, svg, text } from './svg.ts'

const width = 750
const height = 1160

/**
 * The numbers are added when drawing. The steps stand at 850, 908 and 966; a fourth at 1024 would
 * crowd the name at 1048.
 */
const steps = ['把这张图发到另一台设备', '用要发单的微信扫一扫，并确认登录', '二维码两分钟内有效，过期请刷新']

/** A poster with the code to lend a WeChat account to the robot, as JPEG. Users show it on another device and scan it. */
export async function robotPoster(link: string): Promise<Buffer> {
  const centre = { anchor: 'middle', within: 650 } as const
  const content = `
    <linearGradient id="ground" x2="0" y2="1"><stop stop-color="#ff7a3d"/><stop offset="1" stop-color="#ff454d"/></linearGradient>
    <rect width="${width}" height="${height}" fill="url(#ground)"/>
    ${glow(375, 150, 260, 0.5)}
    <rect x="60" y="230" width="630" height="850" rx="36" fill="#fff"/>
    ${text(375, 330, '微信扫码登录云发单', { size: 44, color: '#333', bold: true, ...centre })}
    ${qrCode(link, 175, 370, 400)}
    ${steps.map((step, index) => text(120, 850 + index * 58, `${index + 1}. ${step}`, { size: 28, color: '#666' })).join('')}
    ${text(375, 1048, manifest.name, { size: 26, color: '#ff454d', bold: true, ...centre })}`
  const picture = sharp(Buffer.from(svg(width, height, content)))
  const robot = await cutOut('robot', 200)
  // The robot is at most 200 high around 150, so it may overlap the card's upper edge at 230.
  if (robot) picture.composite(centred(robot, width / 2, 150))
  return picture.jpeg({ quality: 88 }).toBuffer()
}
