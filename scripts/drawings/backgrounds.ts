/*
 * Composes the larger pictures: empty lists, the missing network, placeholders for photos of
 * papers, and campaign headers. Each is an SVG string whose later parts cover earlier ones, so the
 * order of joining is the order of painting. The paper contents and the network picture are built
 * when the module loads, while whatever needs an illustration waits until backgrounds runs.
 * Gradient ids are fixed words, so one drawing can hold one shadow, one badge and one set of rays.
 */
import { text } from '../../backoffice/drawing/svg.ts'
import { colors, glyph, gradient, object, shadow, type Drawing, type Drawings } from './parts.ts'

/** The illustrations for empty lists. */
const empty: Record<string, string> = {
  'good-none': 'shopping-bags',
  'order-none': 'clipboard',
  'content-none': 'card-file-box',
  'coupon-none': 'admission-tickets',
  'icon-address-none': 'round-pushpin',
  'live-none': 'studio-microphone',
  'video-none': 'clapper-board',
  'shop-login': 'laptop',
}

/**
 * The shadow comes first so that the object covers it. It is 270 × 0.09 = 24.3 high around y 268,
 * and an object 240 high around y 142 ends at 262, just inside it.
 */
const emptyPicture = async (name: string): Promise<Drawing> => ({
  width: 360,
  height: 300,
  content: shadow(180, 268, 270) + (await object(name, 180, 142, 240)),
})

/**
 * The white circle of radius 44 under the red one of radius 37 leaves a rim of 7 pixels, which
 * separates the badge from the wifi sign behind it.
 */
const noNetwork: Drawing = {
  width: 360,
  height: 300,
  content: `${shadow(180, 268, 230)}
    ${glyph('wifi-fill', 180, 128, 272, '#b4c0d6')}
    ${gradient('badge', '#ff8f8f', colors.accent)}
    <circle cx="258" cy="206" r="44" fill="#fff"/><circle cx="258" cy="206" r="37" fill="url(#badge)"/>${glyph('close-line', 258, 206, 52, '#fff')}`,
}

/**
 * The positions in the papers below are absolute and written for this size, so changing it does
 * not move them.
 */
const cardWidth = 480
const cardHeight = 300
/** A colour that fits both red and blue forms. */
const tint = '#c6cedb'

/** Grey bars in place of text. */
const writing = (x: number, y: number, widths: number[]) =>
  widths
    .map((width, index) => `<rect x="${x}" y="${y + index * 30}" width="${width}" height="12" rx="6" fill="${tint}"/>`)
    .join('')

/**
 * The head has its centre at the given point and the shoulders end 74 units below it, before
 * scaling. At scale 1.7 and y 96 the figure ends at 96 + 74 × 1.7 = 221.8, so the sheet drawn
 * after it from y 168 covers its lower part, as if it were held in front.
 */
const face = (x: number, y: number, scale = 1) =>
  `<g transform="translate(${x} ${y}) scale(${scale})" fill="${tint}"><circle r="26"/><path d="M-46 74A46 46 0 0 1 46 74Z"/></g>`

/**
 * The stroke lies half outside the rectangle, so a sheet takes up 2 pixels more on each side than
 * its arguments say.
 */
const sheet = (x: number, y: number, width: number, height: number) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="16" fill="#fff" stroke="${tint}" stroke-width="4"/>`

/** The placeholders for photos of papers. */
const papers: Record<string, string> = {
  'upload-card-a':
    sheet(90, 50, 300, 200) + writing(120, 92, [110, 130, 90]) + writing(120, 206, [190]) + face(322, 106),
  'upload-card-b':
    sheet(90, 50, 300, 200) +
    glyph('star-fill', 146, 108, 64, tint) +
    writing(200, 88, [150, 110]) +
    writing(130, 176, [220, 170]),
  'upload-card-hand': face(240, 96, 1.7) + sheet(170, 168, 140, 92) + writing(188, 192, [60, 50]) + face(276, 204, 0.5),
  'upload-card-work':
    sheet(90, 36, 300, 228) +
    `<rect x="104" y="50" width="272" height="200" rx="8" fill="none" stroke="${tint}" stroke-width="2"/>` +
    glyph('award-fill', 240, 92, 60, tint) +
    writing(140, 142, [200, 200, 110]) +
    `<circle cx="326" cy="212" r="22" fill="none" stroke="${tint}" stroke-width="5"/>`,
}

/**
 * The camera button is painted last and hides what the content has within 42 pixels of the centre.
 */
const paper = (content: string): Drawing => ({
  width: cardWidth,
  height: cardHeight,
  content: `<rect width="${cardWidth}" height="${cardHeight}" rx="20" fill="${colors.bone}"/>${content}
    <circle cx="240" cy="150" r="42" fill="#fff"/><circle cx="240" cy="150" r="36" fill="#8a96ab"/>${glyph('camera-fill', 240, 150, 40, '#fff')}`,
})

/** Rays of light from a point. */
const rays = (x: number, y: number, length: number) =>
  Array.from({ length: 14 }, (_, index) => {
    // Each of the 14 steps is 360 / 14 = 25.7 degrees, and a ray fills the first half of it. Ray 0
    // runs from 0 to 12.9 degrees and ray 1 starts at 25.7, so the gaps are as wide as the rays.
    const [from, to] = [index, index + 0.5].map((step) => (step / 14) * 2 * Math.PI)
    const point = (angle: number) => `${x + length * Math.cos(angle)} ${y + length * Math.sin(angle)}`
    // The rays share one gradient in the coordinates of the drawing. With the default units it
    // would be fitted to the box of each triangle and no longer start at the common point. It
    // fades to nothing at the full length, which hides the straight outer edges.
    return `<path d="M${x} ${y}L${point(from)}L${point(to)}Z" fill="url(#rays)"/>`
  }).join('') +
  `<radialGradient id="rays" gradientUnits="userSpaceOnUse" cx="${x}" cy="${y}" r="${length}"><stop stop-color="#fff" stop-opacity=".3"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient>`

/**
 * Without the const assertion the anchor would widen to string once it is spread into the text
 * options.
 */
const white = { color: '#fff', anchor: 'middle' as const }

/** The header pictures of campaigns. Their edges are transparent, as each campaign has its own background colour. */
async function campaigns(): Promise<Drawings> {
  // Shared by the three headers with text or rays; both money tree pictures set their own 900.
  const width = 1080
  return {
    'bg/bg-invite-body.png': {
      width,
      height: 1100,
      content: [
        rays(540, 700, 400),
        text(540, 300, '邀请好友 一起赚现金', { size: 92, bold: true, ...white }),
        text(540, 390, '好友省钱 你拿奖励', { size: 46, ...white }),
        await object('coin', 230, 650, 130, -14),
        await object('coin', 856, 600, 110, 16),
        await object('yen-banknote', 830, 820, 200, 14),
        await object('red-envelope', 270, 840, 170, -16),
        await object('wrapped-gift', 540, 710, 420),
      ].join(''),
    },
    // The left half stays empty for three lines of text.
    'bg/gift-body.png': {
      width,
      height: 520,
      content: [
        rays(800, 260, 260),
        await object('coin', 620, 130, 80, -14),
        await object('sparkles', 990, 110, 90),
        await object('red-envelope', 800, 260, 310, 8),
      ].join(''),
    },
    'bg/zero-buy.png': {
      width,
      height: 870,
      content: [
        rays(540, 560, 310),
        text(540, 200, '新人 0 元购', { size: 120, bold: true, ...white }),
        text(540, 290, '付多少 返多少', { size: 50, ...white }),
        await object('sparkles', 200, 480, 120),
        await object('coin', 860, 470, 120, 14),
        await object('shopping-bags', 540, 570, 420),
      ].join(''),
    },
    'bg/money-tree.png': {
      width: 900,
      height: 1000,
      content: [
        '<ellipse cx="450" cy="930" rx="420" ry="66" fill="#5fc25a"/><ellipse cx="450" cy="918" rx="360" ry="48" fill="#7ad672"/>',
        await object('deciduous-tree', 450, 490, 880),
      ].join(''),
    },
    'bg/money-tree-money.png': {
      width: 900,
      height: 560,
      content: [
        await object('red-envelope', 250, 250, 120, -10),
        await object('red-envelope', 640, 220, 120, 10),
        await object('red-envelope', 440, 400, 130, 4),
        await object('coin', 430, 130, 96, -8),
        await object('coin', 230, 430, 90, 12),
        await object('coin', 680, 410, 90, -12),
      ].join(''),
    },
  }
}

export async function backgrounds(): Promise<Drawings> {
  const drawings: Drawings = { 'icon/nowifi.png': noNetwork, ...(await campaigns()) }
  // Keys are file names without folder or extension: 'good-none' becomes bg/good-none.png, showing
  // the shopping bags.
  for (const [file, name] of Object.entries(empty)) drawings[`bg/${file}.png`] = await emptyPicture(name)
  for (const [file, content] of Object.entries(papers)) drawings[`bg/${file}.png`] = paper(content)
  return drawings
}
