/*
 * Draws the app's own pictures from the deer, the red gradient and the name in the manifest:
 * icons, the launch screen, the splash foot and two placeholders. Nothing here waits for an
 * illustration, so brand is a finished object as soon as the module loads. Changing the name in
 * the manifest changes the texts on the launch screen and the splash foot, whose font sizes and
 * positions stay fixed.
 */
import manifest from '../../config/manifest.json' with { type: 'json' }
import { text } from '../../backoffice/drawing/svg.ts'
import { deerOutline, placedDeer } from './deer.ts'
import { colors, glyph, gradient, square, type Drawings } from './parts.ts'

/**
 * appIcon puts this definition in front of its group, because url(#red) is looked up within the
 * same drawing.
 */
const red = gradient('red', '#ff6a5c', '#ff3846')

/** The app's icon in a square of `size` pixels at a point. */
const appIcon = (x: number, y: number, size: number) => `${red}
  <g transform="translate(${x} ${y}) scale(${size / 512})">
    <rect width="512" height="512" rx="116" fill="url(#red)"/>${placedDeer(43, 48, 426)}
  </g>`

/** The picture below the splash adverts. */
const splashFoot = {
  width: 1080,
  height: 300,
  content: `<rect width="1080" height="300" fill="#fff"/>${appIcon(300, 84, 132)}
    ${text(464, 146, manifest.name, { size: 60, color: colors.ink, bold: true })}
    ${text(464, 204, '领券购物 再拿返利', { size: 34, color: colors.inkPale })}`,
}

/**
 * The deer's square has its middle at x 310 + 230 = 540 and y 620 + 230 = 850, close to the centre
 * of the light at 540, 860. Move them together.
 */
const launch = {
  width: 1080,
  height: 2340,
  content: `
    <linearGradient id="ground" x2=".3" y2="1"><stop stop-color="#ff5f57"/><stop offset="1" stop-color="#ff3b47"/></linearGradient>
    <radialGradient id="light"><stop stop-color="#fff" stop-opacity=".34"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient>
    <rect width="1080" height="2340" fill="url(#ground)"/>
    <circle cx="540" cy="860" r="640" fill="url(#light)"/>
    ${placedDeer(310, 620, 460)}
    ${text(540, 1230, manifest.name, { size: 104, color: '#fff', bold: true, anchor: 'middle' })}
    ${text(540, 1326, '领券购物 再拿返利', { size: 46, color: '#fff', anchor: 'middle' })}`,
}

/**
 * Both splash files point to the same drawing object, so a change to one would show in the other.
 */
export const brand: Drawings = {
  'icon/app.png': square(360, appIcon(0, 0, 360)),
  'icon/icon150x150.png': square(150, appIcon(0, 0, 150)),
  'icon/user.png': square(240, `<rect width="240" height="240" fill="#ffe6dc"/>${placedDeer(32, 40, 176)}`),
  '_lazy.png': square(300, placedDeer(84, 88, 132, deerOutline)),
  'pelDoerror-imgVux.png': square(
    300,
    `<rect width="300" height="300" fill="${colors.bone}"/>${glyph('image-line', 150, 150, 96, '#cfd3d9')}`,
  ),
  'launch.webp': launch,
  'tencentads_iosbg.jpg': splashFoot,
  'tencentads_androidbg.jpg': splashFoot,
}
