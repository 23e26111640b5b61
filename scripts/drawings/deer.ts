/**
 * Holds the deer as SVG strings in a space of 512 × 512, once in colour and once as a pale
 * outline. Paired parts are drawn for the left half and reflected, and placedDeer scales either
 * version into a square. The outline cuts eyes and nose out with a mask, and its opacity applies
 * to the whole group, so overlapping parts do not turn darker. The ids "fur" and "holes" are
 * fixed, so two deer in one drawing would repeat them.
 */
const fur = { light: '#f5b671', dark: '#d98243', ear: '#cf7f42', inside: '#ffd0b8', antler: '#96592f', face: '#fff4e6' }
/**
 * For eyes, nose and mouth. The lower end of the fur gradient is fur.dark, a different colour.
 */
const dark = '#43271d'

/** The face of the little deer, 512 × 512, drawn from its left half. */
const half = `
  <path d="M210 136C200 104 180 92 174 48M192 98C176 94 160 86 152 66" fill="none" stroke="${fur.antler}" stroke-width="21" stroke-linecap="round" stroke-linejoin="round"/>
  <path fill="${fur.ear}" d="M168 196C114 128 48 120 26 138C22 192 76 250 156 242Z"/>
  <path fill="${fur.inside}" d="M154 202C116 158 72 148 52 155C55 188 94 225 150 226Z"/>`

/**
 * The matrix sends x to 512 − x, so an eye at 186 gets its twin at 326. The content is written
 * twice and must therefore hold no ids.
 */
const mirrored = (content: string) => `${content}<g transform="matrix(-1 0 0 1 512 0)">${content}</g>`

/**
 * Antlers and ears come first so that the head covers their roots. The lights in the eyes stay
 * outside the mirrored part: both large ones sit 9 units right of their eye, at 195 and 335, as if
 * lit from one side, where a reflection would put the second at 317.
 */
export const deer = `
  <linearGradient id="fur" x2="0" y2="1"><stop stop-color="${fur.light}"/><stop offset="1" stop-color="${fur.dark}"/></linearGradient>
  ${mirrored(half)}
  <path fill="url(#fur)" d="M256 110C350 110 398 172 398 250C398 302 378 332 354 374C332 426 300 462 256 462C212 462 180 426 158 374C134 332 114 302 114 250C114 172 162 110 256 110Z"/>
  <ellipse cx="256" cy="150" rx="11" ry="15" fill="${fur.face}"/>
  <path fill="${fur.face}" d="M256 316C306 316 334 346 330 384C324 424 294 450 256 450C218 450 188 424 182 384C178 346 206 316 256 316Z"/>
  ${mirrored(`
    <ellipse cx="217" cy="166" rx="9" ry="12" fill="${fur.face}"/>
    <ellipse cx="186" cy="270" rx="24" ry="30" fill="${dark}"/>
    <ellipse cx="168" cy="324" rx="24" ry="14" fill="#ff7466" opacity=".5"/>
    <path d="M256 388V400C252 416 238 418 230 404" fill="none" stroke="${dark}" stroke-width="7" stroke-linecap="round"/>`)}
  <g fill="#fff">
    <circle cx="195" cy="259" r="9.500"/><circle cx="335" cy="259" r="9.500"/>
    <circle cx="180" cy="283" r="4.500"/><circle cx="320" cy="283" r="4.500"/>
  </g>
  <path fill="${dark}" d="M256 338C281 338 293 349 291 363C289 380 270 390 256 390C242 390 223 380 221 363C219 349 231 338 256 338Z"/>
  <ellipse cx="246" cy="352" rx="10" ry="5" fill="#fff" opacity=".4"/>`

/** The outline of the deer, for light and dark backgrounds. */
export const deerOutline = `
  <mask id="holes">
    <rect width="512" height="512" fill="#fff"/>
    <ellipse cx="190" cy="272" rx="20" ry="25"/><ellipse cx="322" cy="272" rx="20" ry="25"/><ellipse cx="256" cy="368" rx="34" ry="25"/>
  </mask>
  <g fill="#979ba5" opacity=".17" mask="url(#holes)">
    ${mirrored(`
      <path d="M210 136C200 104 180 92 174 48M192 98C176 94 160 86 152 66" fill="none" stroke="#979ba5" stroke-width="21" stroke-linecap="round" stroke-linejoin="round"/>
      <path d="M168 196C114 128 48 120 26 138C22 192 76 250 156 242Z"/>`)}
    <path d="M256 110C350 110 398 172 398 250C398 302 378 332 354 374C332 426 300 462 256 462C212 462 180 426 158 374C134 332 114 302 114 250C114 172 162 110 256 110Z"/>
  </g>`

/** The deer in a square of `size` pixels at a point. */
export const placedDeer = (x: number, y: number, size: number, drawing = deer) =>
  `<g transform="translate(${x} ${y}) scale(${size / 512})">${drawing}</g>`
