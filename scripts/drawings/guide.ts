/*
 * Draws the full-screen pages of the guide, one per scene, with a tinted background, a group of
 * things, a title and a line below it. The scenes start their cut-outs when the module loads, and
 * draw waits for them before it joins the SVG. Positions are absolute within 1080 × 2340, with the
 * things above the title at y 1650. The position of a scene in the list decides its file number
 * and whether it gets the button.
 */
import { text } from '../../backoffice/drawing/svg.ts'
import { placedDeer } from './deer.ts'
import { mark } from './marks.ts'
import { colors, gradient, object, type Drawing, type Drawings } from './parts.ts'

const width = 1080
const height = 2340

/**
 * What differs between pages; layout and text sizes are fixed in draw.
 */
interface Scene {
  title: string
  line: string
  /** The hue of the background. */
  hue: number
  /**
   * Painted in this order, the last on top. Finished strings and pending cut-outs may be mixed, as
   * Promise.all passes strings through and keeps the order.
   */
  things: (string | Promise<string>)[]
}

/**
 * Must come first among the things of its scene, or it would cover the cart that is meant to lie
 * on its screen. The white screen is inset by 20 pixels on all sides.
 */
const phone = `
  <rect x="330" y="500" width="420" height="800" rx="64" fill="#2f3442"/>
  <rect x="350" y="520" width="380" height="760" rx="46" fill="#fff"/>
  <rect x="480" y="540" width="120" height="24" rx="12" fill="#2f3442"/>`

/**
 * Inserting a scene renumbers the files after it, and one added at the end takes over the button.
 */
const scenes: Scene[] = [
  {
    title: '好物先领券',
    line: '搜一搜 隐藏优惠券就出来',
    hue: 8,
    things: [
      object('shopping-bags', 540, 900, 620),
      object('admission-tickets', 210, 620, 230, -18),
      object('magnifying-glass-tilted-left', 870, 1180, 280, 0),
      object('sparkles', 880, 560, 150),
      object('lipstick', 190, 1190, 150, -14),
    ],
  },
  {
    title: '放心去原平台买',
    line: '淘宝 京东 拼多多 正品有保障',
    hue: 215,
    things: [
      phone,
      object('shopping-cart', 540, 900, 270),
      mark('C', 250, 640, 190, -12),
      mark('J', 850, 600, 170, 12),
      mark('P', 860, 980, 190, 8),
      mark('W', 220, 1010, 160, 10),
      mark('S', 300, 1270, 130, -8),
      mark('M', 800, 1260, 130, -10),
    ],
  },
  {
    title: '买完还有返利',
    line: '确认收货 次月到账 随时提现',
    hue: 38,
    things: [
      object('red-envelope', 540, 920, 520, -6),
      object('coin', 200, 680, 150, -12),
      object('coin', 880, 640, 140, 14),
      object('yen-banknote', 850, 1170, 300, 14),
      object('coin', 230, 1170, 210, -14),
    ],
  },
  {
    title: '分享一起赚',
    line: '好友省钱 你也有奖励',
    hue: 345,
    things: [
      placedDeer(270, 620, 540),
      object('rabbit-face', 210, 660, 230, -8),
      object('panda', 870, 670, 220, 8),
      object('cat-face', 860, 1120, 220, 6),
      object('fox', 220, 1120, 220, -6),
      object('party-popper', 540, 1290, 210),
    ],
  },
]

async function draw({ title, line, hue, things }: Scene, last: boolean): Promise<Drawing> {
  const middle = { anchor: 'middle' as const }
  const button = `${gradient('button', colors.accent, colors.accentEnd)}
    <rect x="330" y="1960" width="420" height="120" rx="60" fill="url(#button)"/>
    ${text(540, 2037, '立即体验', { size: 48, color: '#fff', bold: true, ...middle })}`
  // The hue fades to white at 72% of the height, about y 1685, so the line at 1760 stands on plain
  // white. The white glow of radius 620 spans y 300 to 1540, behind the things, and is therefore
  // painted before them.
  const content = `
    <linearGradient id="ground" x2="0" y2="1">
      <stop stop-color="hsl(${hue}, 100%, 92%)"/><stop offset=".72" stop-color="#fff"/>
    </linearGradient>
    <radialGradient id="light"><stop stop-color="#fff" stop-opacity=".95"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient>
    <rect width="${width}" height="${height}" fill="url(#ground)"/>
    <circle cx="540" cy="920" r="620" fill="url(#light)"/>
    ${(await Promise.all(things)).join('')}
    ${text(540, 1650, title, { size: 100, color: colors.ink, bold: true, ...middle })}
    ${text(540, 1760, line, { size: 48, color: colors.inkPale, ...middle })}
    ${last ? button : ''}`
  return { width, height, content }
}

/** The pictures of the guide at the first start. */
export async function guide(): Promise<Drawings> {
  // With four scenes, index 3 is the last and gets the button. File numbers start at 1, so that
  // page becomes guide/4.webp.
  const drawn = await Promise.all(scenes.map((scene, index) => draw(scene, index === scenes.length - 1)))
  return Object.fromEntries(drawn.map((drawing, index) => [`guide/${index + 1}.webp`, drawing]))
}
