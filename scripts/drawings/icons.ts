/*
 * Builds the small pictures under icon/, plus a map pin, from glyphs, gradients and illustrations.
 * Fixed drawings are listed first, then loops add the numbered or named series, with file names
 * made from list positions or record keys. Reordering a list therefore gives existing file names
 * other pictures without any error. The helpers disc, ribbon and outcome each return a complete
 * drawing, so their fixed gradient ids do not meet.
 */
import { text } from '../../backoffice/drawing/svg.ts'
import { colors, glyph, gradient, object, square, type Drawing, type Drawings } from './parts.ts'

/**
 * The circle touches all four edges of the square and the corners stay transparent.
 */
const disc = (icon: string, from: string, to: string) =>
  square(
    96,
    `${gradient('disc', from, to)}<circle cx="48" cy="48" r="48" fill="url(#disc)"/>${glyph(icon, 48, 48, 50, '#fff')}`,
  )

/**
 * These pairs need the const assertion: TypeScript spreads a tuple of known length into the two
 * colour parameters of disc, but refuses a plain array of strings.
 */
const warm = ['#ff9a5a', '#ff5a3c'] as const
const red = ['#ff7a7a', colors.accent] as const
const gold = ['#ffd04d', '#ffa000'] as const
const green = ['#4fd69c', '#16b378'] as const
const blue = ['#6db8ff', '#3d8bff'] as const
const violet = ['#b59bff', '#8161f2'] as const

/** The icons of messages about the user's account, in the order of the numbers in `UserMessage.vue`. */
const messages: [icon: string, colors: readonly [string, string]][] = [
  ['shopping-bag-3-fill', warm],
  ['user-star-fill', violet],
  ['notification-3-fill', blue],
  ['user-add-fill', green],
  ['vip-crown-2-fill', gold],
  ['user-smile-fill', blue],
  ['copper-coin-fill', gold],
  ['team-fill', violet],
  ['gift-2-fill', red],
  ['vip-diamond-fill', violet],
  ['wallet-3-fill', green],
  ['error-warning-fill', red],
]

/** The icons for changes of points. */
const points: Record<string, [icon: string, colors: readonly [string, string]]> = {
  day: ['calendar-check-fill', gold],
  share: ['share-forward-fill', violet],
  browse: ['eye-fill', blue],
  buy: ['shopping-bag-3-fill', warm],
  order: ['user-add-fill', green],
}

/** The entries of the order hub. */
const orderStates: Record<string, string[]> = {
  'fanli-dingdan': ['clipboard', 'credit-card', 'yen-banknote', 'no-entry', 'hourglass-not-done'],
  'ziying-dingdan': ['purse', 'package', 'delivery-truck', 'memo', 'hourglass-not-done'],
  o2o: ['clipboard', 'purse', 'admission-tickets', 'memo', 'hourglass-not-done'],
}

/** Ribbons on the corner of a goods picture, for the first places. */
const places = [
  ['#ffc83d', '#ff9500'],
  ['#b9c6d8', '#8496b0'],
  ['#e9ab7c', '#c47a45'],
  ['#ff9b8f', '#f0665a'],
]

/**
 * The lower edge is notched: it rises from both corners at y 100 to y 82 in the middle. Only the
 * upper corners are rounded.
 */
const ribbon = ([from, to]: string[]): Drawing => ({
  width: 84,
  height: 100,
  content: `${gradient('ribbon', from, to)}<path d="M12 0H72A12 12 0 0 1 84 12V100L42 82L0 100V12A12 12 0 0 1 12 0Z" fill="url(#ribbon)"/>`,
})

/** A large icon for a result, such as a success. */
const outcome = (icon: string, from: string, to: string) =>
  square(
    240,
    `${gradient('sign', from, to)}<circle cx="120" cy="120" r="118" fill="${to}" opacity=".1"/>
     <circle cx="120" cy="120" r="88" fill="url(#sign)"/>${glyph(icon, 120, 120, 108, '#fff')}`,
  )

/**
 * The position gives the rank in the file names, so the gold medal must stay first.
 */
const medals = ['1st-place-medal', '2nd-place-medal', '3rd-place-medal']

export async function icons(): Promise<Drawings> {
  // The first three are white lines on a transparent ground and can be seen only on something
  // darker.
  const drawings: Drawings = {
    'icon/icon-upgrade-close.png': square(60, glyph('close-line', 30, 30, 56, '#fff')),
    'icon/icon-xiazai.png': square(60, glyph('download-2-line', 30, 30, 56, '#fff')),
    'icon/guanbi.png': square(120, glyph('close-circle-line', 60, 60, 120, '#fff')),
    'icon/zhiding2.png': square(
      132,
      `<radialGradient id="shadow"><stop offset=".8" stop-color="#5b6275" stop-opacity=".22"/><stop offset="1" stop-color="#5b6275" stop-opacity="0"/></radialGradient>
       <circle cx="66" cy="69" r="63" fill="url(#shadow)"/><circle cx="66" cy="64" r="56" fill="#fff"/>${glyph('skip-up-line', 66, 64, 64, colors.inkMid)}`,
    ),
    'icon/icon-check.png': square(72, glyph('checkbox-blank-circle-line', 36, 36, 72, '#c4c8cf')),
    'icon/icon-checked2.png': square(72, glyph('checkbox-circle-fill', 36, 36, 72, colors.accent)),
    'icon/icon-vip.png': disc('vip-crown-2-fill', ...gold),
    'icon/news-icon-4.png': disc('hand-coin-fill', ...warm),
    'icon/shop.png': disc('store-2-fill', ...warm),
    'icon/icon-audit.png': outcome('time-fill', '#ffc964', '#ff9f2e'),
    'icon/icon-success.png': outcome('check-line', '#4fd69c', '#16b378'),
    'icon/icon-error.png': outcome('close-line', '#ff8f8f', colors.accent),
    'icon/invalid.png': square(
      180,
      `<g transform="rotate(-18 90 90)" opacity=".85"><circle cx="90" cy="90" r="80" fill="#fff" fill-opacity=".75" stroke="${colors.inkPale}" stroke-width="5"/>
       <circle cx="90" cy="90" r="70" fill="none" stroke="${colors.inkPale}" stroke-width="2"/>${text(90, 104, '已失效', { size: 38, color: colors.inkPale, bold: true, anchor: 'middle' })}</g>`,
    ),
    'icon/new-login-btn.png': {
      width: 1000,
      height: 100,
      content: `<linearGradient id="buy"><stop stop-color="${colors.accent}"/><stop offset="1" stop-color="${colors.accentEnd}"/></linearGradient>
        <rect width="1000" height="100" rx="50" fill="url(#buy)"/>`,
    },
    'pelDoweizhiVux.png': {
      width: 96,
      height: 120,
      content: `${gradient('pin', '#ff7a6b', colors.accent)}<ellipse cx="48" cy="112" rx="18" ry="6" fill="#000" opacity=".2"/>
        <path d="M48 4A42 42 0 0 1 90 46C90 72 62 92 48 112C34 92 6 72 6 46A42 42 0 0 1 48 4Z" fill="url(#pin)"/>
        <circle cx="48" cy="46" r="29" fill="#fff"/>${glyph('store-2-fill', 48, 46, 36, colors.accent)}`,
    },
  }
  // Positions count from 0 and file names from 1: the shopping bag at 0 becomes
  // user-push-icon-1.png, and the warning at 11 becomes user-push-icon-12.png. New kinds belong at
  // the end, so that the others keep their numbers.
  messages.forEach(([icon, tones], index) => {
    drawings[`icon/user-push-icon-${index + 1}.png`] = disc(icon, ...tones)
  })
  // Here the key is part of the file name, so the order is free: day gives icon-signin-day.png.
  for (const [name, [icon, tones]] of Object.entries(points))
    drawings[`icon/icon-signin-${name}.png`] = disc(icon, ...tones)
  // Four ribbons, rank-1 to rank-4, each with its own pair of colours.
  places.forEach((tones, index) => {
    drawings[`icon/rank-${index + 1}.png`] = ribbon(tones)
  })
  // A plain loop, because the body awaits each medal; forEach would not wait, and the drawings
  // could be returned before the medals were in.
  for (const [index, medal] of medals.entries()) {
    const drawing = square(96, await object(medal, 48, 48, 94))
    // One drawing is stored under two names, numbered in different ways: icon-rank-01.png and
    // icon-team-rank-1.png. The 0 is a fixed character, so the two-digit form holds up to nine
    // medals.
    drawings[`icon/icon-rank-0${index + 1}.png`] = drawing
    drawings[`icon/icon-team-rank-${index + 1}.png`] = drawing
  }
  // Group and position make the name: the third entry of o2o, the tickets, becomes icon/o2o-3.png.
  // An illustration used in several groups, such as the hourglass, is drawn anew for each, as the
  // groups have separate files.
  for (const [group, names] of Object.entries(orderStates))
    for (const [index, name] of names.entries())
      drawings[`icon/${group}-${index + 1}.png`] = square(120, await object(name, 60, 60, 108))
  return drawings
}
