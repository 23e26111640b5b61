/*
 * Makes the marks of the shopping platforms from one table: round and square icons, title logos in
 * seven styles, and the entries of the order hub. Everything is computed when the module loads and
 * gathered in marks as pairs of path and drawing. sign draws one character on a coloured square,
 * and mark reuses it at 100 units, moved by −50 so that it turns and scales around its middle.
 * Letters are the keys throughout, and one absent from the table throws.
 */
import { text, widthOf } from '../../backoffice/drawing/svg.ts'
import { colors, gradient, square, type Drawings } from './parts.ts'

interface Platform {
  sign: string
  name: string
  color: string
  /** The files in icon/: a round one and a square one. */
  files: string[]
}

/** Our own marks for the platforms: a character on the platform's colour. */
const platforms: Record<string, Platform> = {
  B: { sign: '猫', name: '天猫', color: '#e5162e', files: ['tmall_icon.png', 'img17.jpg'] },
  C: { sign: '淘', name: '淘宝', color: '#ff5000', files: ['tb_icon.png', 'tb-square.png'] },
  J: { sign: '京', name: '京东', color: '#e1251b', files: ['jd_icon.png', 'jd.png'] },
  P: { sign: '拼', name: '拼多多', color: '#e23a2e', files: ['pdd_icon.png', 'pdd.png'] },
  W: { sign: '唯', name: '唯品会', color: '#e4007f', files: ['vip_icon.png', 'vip-square.png'] },
  M: { sign: '蘑', name: '蘑菇街', color: '#ff3f6c', files: ['mgj_icon.png', 'mgj-square.png'] },
  S: { sign: '苏', name: '苏宁', color: '#f5a300', files: ['suning_icon.png', 'sn-square.png'] },
  Z: { sign: '自', name: '自营', color: colors.accent, files: ['mall_icon.png'] },
  O: { sign: '店', name: 'o2o', color: '#12a05c', files: ['o2o_icon.png'] },
}

const bold = { bold: true, anchor: 'middle' as const }

/**
 * The corner is a share of the size. At 96, a corner of 0.5 gives a radius of 48 and thus a
 * circle, while 0.2 gives 19.2, a rounded square.
 */
const sign = (character: string, color: string, size: number, corner: number) =>
  square(
    size,
    `<rect width="${size}" height="${size}" rx="${size * corner}" fill="${color}"/>` +
      text(size / 2, size * 0.76, character, { size: size * 0.7, color: '#fff', ...bold }),
  )

/** The seven styles of the logo before a title: what it says, how round it is, and how it is painted. */
const logoStyles = {
  one: { says: 'sign', corner: 8, paint: 'full' },
  two: { says: 'name', corner: 24, paint: 'full' },
  three: { says: 'name', corner: 8, paint: 'line' },
  four: { says: 'name', corner: 8, paint: 'soft' },
  five: { says: 'name', corner: 8, paint: 'full' },
  six: { says: 'sign', corner: 24, paint: 'full' },
  seven: { says: 'sign', corner: 8, paint: 'line' },
} as const

/**
 * Each returns attributes for the rectangle and a colour for the text that stands out on it. The
 * stroke is 3 wide, which is why logo insets its rectangle by 1.5: the outer edge then meets the
 * border of the picture without being cut.
 */
const paints = {
  full: (color: string) => ({ rect: `fill="${color}"`, text: '#fff' }),
  line: (color: string) => ({ rect: `fill="#fff" stroke="${color}" stroke-width="3"`, text: color }),
  soft: (color: string) => ({ rect: `fill="${color}" fill-opacity=".12"`, text: color }),
}

/**
 * says picks the field of the platform to write, and paint the entry of paints.
 */
function logo(platform: Platform, { says, corner, paint }: (typeof logoStyles)[keyof typeof logoStyles]) {
  const size = 33
  // One character gets a fixed width of 48, equal to the height. A name is measured: a width of 2
  // from widthOf gives 2 × 33 + 22 = 88, with 11 spare on either side.
  const width = says === 'sign' ? 48 : Math.round(widthOf(platform.name) * size + 22)
  const { rect, text: color } = paints[paint](platform.color)
  // A corner of 24 is more than half of the 45 pixel height, and SVG limits it to 22.5. On a logo
  // 48 wide this makes a full circle.
  const content =
    `<rect x="1.5" y="1.5" width="${width - 3}" height="45" rx="${corner}" ${rect}/>` +
    text(width / 2, 36, platform[says], { size, color, ...bold })
  return { width, height: 48, content }
}

/**
 * flatMap removes one level, leaving pairs. With two files the first is round and the second
 * square; a platform with one file, such as Z, gets the square form.
 */
const icons = Object.values(platforms).flatMap(({ sign: character, color, files: [round, squared] }) => [
  [`icon/${round}`, sign(character, color, 96, squared ? 0.5 : 0.2)],
  ...(squared ? [[`icon/${squared}`, sign(character, color, 96, 0.2)]] : []),
])

/**
 * Seven styles times seven letters give 49 files. Z and O are left out.
 */
const logos = Object.entries(logoStyles).flatMap(([name, style]) =>
  [...'BCJPWMS'].map((letter) => [`logo/${name}/${letter}.png`, logo(platforms[letter], style)]),
)

/** The platforms as the entries of the order hub. */
const hub = [...'CJPMWS'].map((letter, index) => [
  `icon/pingtai-${index + 2}.png`,
  sign(platforms[letter].sign, platforms[letter].color, 120, 0.28),
])

const all = sign('全', 'url(#all)', 120, 0.28)
// sign writes its colour straight into fill, so a reference to a gradient works, but the drawing
// must then carry the definition as well. Entry 1 of the hub is this one, which is why the
// platforms there count from 2.
all.content = gradient('all', colors.accentEnd, colors.accent) + all.content

export const marks: Drawings = Object.fromEntries([...icons, ...logos, ['icon/pingtai-1.png', all], ...hub])

/** A platform's mark within another drawing. */
export const mark = (letter: string, x: number, y: number, size: number, turn = 0) =>
  `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${size / 100}) translate(-50 -50)">
    ${sign(platforms[letter].sign, platforms[letter].color, 100, 0.26).content}</g>`
