/*
 * Draws the tab icons of the posting robot and four tutorial pictures of a phone screen. A
 * tutorial picture is put together from small pieces (bars for text, a post, three photos, a ring
 * around the target) and passed to screen, or to step, which lays a pointing finger on top. The
 * white phone area reaches y 460 in a picture 420 high, so its lower end is cut off and it looks
 * like a part of a longer screen.
 */
import { text } from '../../backoffice/drawing/svg.ts'
import { robotTabs } from './animations.ts'
import { placedDeer } from './deer.ts'
import { colors, glyph, object, square, type Drawing, type Drawings } from './parts.ts'

/**
 * A radius of half the height gives fully rounded ends.
 */
const bar = (x: number, y: number, width: number, height = 14, color = colors.boneDark) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${height / 2}" fill="${color}"/>`

/**
 * Drawn before the icons it surrounds, so its faint red fill stays behind them.
 */
const ring = (x: number, y: number, width: number, height: number) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="18" fill="${colors.accent}" fill-opacity=".08" stroke="${colors.accent}" stroke-width="4"/>`

/**
 * Spread first where it is used, so that a colour or size after it wins.
 */
const small = { size: 22, color: colors.inkMid, anchor: 'middle' as const }

/** A piece of a phone's screen. */
const screen = (content: string): Drawing => ({
  width: 640,
  height: 420,
  content: `<rect width="640" height="420" rx="24" fill="#fff3f1"/>
    <rect x="60" y="40" width="520" height="420" rx="32" fill="#fff"/>${content}`,
})

/** A piece of a phone's screen with a finger at the point to tap. */
const step = async (content: string, x: number, y: number) =>
  screen(content + (await object('backhand-index-pointing-up', x, y, 84, -18)))

/**
 * y is the top of the post. The deer's square of 44 starts at 102, y + 2, which puts its middle at
 * 124, y + 24, the centre of the circle.
 */
const post = (y: number) =>
  `<circle cx="124" cy="${y + 24}" r="26" fill="${colors.accentSoft}"/>${placedDeer(102, y + 2, 44)}
   ${bar(166, y + 4, 130)}${bar(166, y + 32, 320)}`

/**
 * Tiles of 110 at steps of 122 leave gaps of 12: they start at 166, 288 and 410. Each object is
 * centred in its tile, as 221 = 166 + 55.
 */
const pictures = async (y: number) =>
  (
    await Promise.all(
      ['running-shoe', 'strawberry', 'teapot'].map(
        async (name, index) =>
          `<rect x="${166 + index * 122}" y="${y}" width="110" height="110" rx="10" fill="${colors.bone}"/>` +
          (await object(name, 221 + index * 122, y + 55, 74)),
      ),
    )
  ).join('')

async function tutorial(): Promise<Drawings> {
  const tabs = ['首页', '分类', '发圈', '视频', '我的']
  const tabIcons = ['home-5-line', 'apps-2-line', 'camera-lens-fill', 'movie-2-line', 'user-3-line']
  // The tabs stand 104 apart. The one at index 2 is at 112 + 208 = 320, the middle of the ring
  // that runs from 266 to 374, so the accent colour and the ring have to move together.
  const first = tabs.map((tab, index) => {
    const x = 112 + index * 104
    const color = index === 2 ? colors.accent : colors.inkMid
    return glyph(tabIcons[index], x, 286, 50, color) + text(x, 340, tab, { ...small, color })
  })
  const channels = ['微信群', '朋友圈']
  const channelIcons = ['group-fill', 'camera-lens-fill']
  // The two channels stand at 215 and 425. The ring of the third picture, 360 + 130 / 2 = 425,
  // marks the second one.
  const third = channels.map((channel, index) => {
    const x = 215 + index * 210
    return `<circle cx="${x}" cy="170" r="44" fill="#2aae67"/>${glyph(channelIcons[index], x, 170, 50, '#fff')}${text(x, 252, channel, small)}`
  })
  // The finger's middle is placed to the right of and below each target, so that the target stays
  // visible. The fourth picture shows a result with nothing to tap, so it uses screen directly.
  return {
    'bg/yjfq-jc-1.png': await step(
      `${post(90)}${bar(166, 158, 260)}<path d="M60 226H580" stroke="${colors.bone}" stroke-width="3"/>${ring(266, 242, 108, 116)}${first.join('')}`,
      343,
      398,
    ),
    'bg/yjfq-jc-2.png': await step(
      `${post(80)}${await pictures(152)}<rect x="386" y="290" width="150" height="52" rx="26" fill="${colors.accent}"/>${text(461, 325, '一键群发', { ...small, size: 26, color: '#fff' })}`,
      556,
      366,
    ),
    'bg/yjfq-jc-3.png': await step(`${ring(360, 108, 130, 164)}${third.join('')}`, 452, 318),
    'bg/yjfq-jc-4.png': screen(
      `${post(80)}${await pictures(152)}<rect x="166" y="286" width="354" height="76" rx="10" fill="${colors.bone}"/>
       ${glyph('chat-4-line', 196, 324, 32, colors.inkPale)}${bar(224, 302, 260)}${bar(224, 332, 180)}`,
    ),
  }
}

/** The pictures of the posting robot's screens. */
export async function robot(): Promise<Drawings> {
  // Each name from robotTabs must have a variant ending in -line in the icon set, or glyph throws.
  // The order of robotTabs sets the file numbers, starting at 1.
  const tabs = robotTabs.map((icon, index) => [
    `icon/robot-font-${index + 1}.png`,
    square(96, glyph(`${icon}-line`, 48, 50, 80, colors.ink)),
  ])
  return { ...Object.fromEntries(tabs), ...(await tutorial()) }
}
