/*
 * Draws short films of goods as single frames and packs them into a WebM. The intro is split into
 * boasts, and each boast becomes a scene with the picture at the same index. The still picture
 * comes from the same drawing code, so it matches the start of the film. Both go through the
 * cache, with the texts and pictures they depend on as the key.
 */
import sharp from 'sharp'
import { cutOut } from '../drawing/illustrations.ts'
import { cached } from '../drawing/cache.ts'
import { svg, text } from '../drawing/svg.ts'
import type { Goods, Picture } from './catalogue.ts'
import { webm } from './webm.ts'

const width = 450
const height = 800
const framesPerScene = 24
/**
 * Milliseconds per frame. A scene takes 24 × 84 = 2016 ms, so three scenes have a filmLength of 6
 * seconds.
 */
const every = 84

const ground = (hue: number, title: string, boast: string) =>
  svg(
    width,
    height,
    `<linearGradient id="ground" x2="0" y2="1">
       <stop stop-color="hsl(${hue}, 75%, 93%)"/><stop offset="1" stop-color="hsl(${hue}, 60%, 78%)"/>
     </linearGradient>
     <rect width="${width}" height="${height}" fill="url(#ground)"/>
     ${text(width / 2, 160, title, { size: 36, bold: true, color: `hsl(${hue}, 45%, 28%)`, anchor: 'middle', within: 390 })}
     ${text(width / 2, 220, boast, { size: 28, color: `hsl(${hue}, 40%, 36%)`, anchor: 'middle', within: 390 })}`,
  )

/** The frames of one scene, in which the goods swing and grow a little. */
async function scene({ icon, hue }: Picture, title: string, boast: string, frames = framesPerScene): Promise<Buffer[]> {
  const object = await cutOut(icon, 275)
  // A scene without frames simply drops out when the film joins its scenes.
  if (!object) return []
  // The background is drawn once and reused as raw pixels for each frame. Without alpha it has the
  // three channels that the frames below declare.
  const back = await sharp(Buffer.from(ground(hue, title, boast)))
    .removeAlpha()
    .raw()
    .toBuffer()
  const drawn: Buffer[] = []
  for (let index = 0; index < frames; index++) {
    // The swing follows a whole sine wave and the growth half of one. At frame 6 the goods are
    // tilted by 7 degrees and 7% larger; at frame 12 they are upright and 10% larger. The divisor
    // is the full scene length even if fewer frames are wanted.
    const turn = (index / framesPerScene) * 2 * Math.PI
    const moved = await sharp(object.picture)
      .resize(Math.round(object.width * (1 + 0.1 * Math.sin(turn / 2))))
      .rotate(7 * Math.sin(turn), { background: 'transparent' })
      .toBuffer({ resolveWithObject: true })
    // Turning enlarges the picture's box, so the place is worked out from the size after the turn.
    // This keeps the centre still.
    const left = Math.round((width - moved.info.width) / 2)
    const top = Math.round(434 - moved.info.height / 2)
    const frame = sharp(back, { raw: { width, height, channels: 3 } }).composite([{ input: moved.data, left, top }])
    drawn.push(await frame.webp({ quality: 66, effort: 1 }).toBuffer())
  }
  return drawn
}

/** The length of a film with so many scenes, in whole seconds. */
export const filmLength = (scenes: number) => Math.round((scenes * framesPerScene * every) / 1000)

type Shown = Pick<Goods, 'pictures' | 'shortTitle' | 'intro'>

/**
 * Only the part before the first exclamation mark counts, cut at its commas. There must be a
 * picture for each boast.
 */
const boastsOf = ({ intro }: Shown) => intro.split('！')[0].split('，')

/** The first frame of the film, which is shown until it plays. */
export const firstFrame = (goods: Shown) =>
  cached(
    { frame: [width, height], pictures: goods.pictures[0], title: goods.shortTitle, intro: goods.intro },
    async () => {
      const [frame] = await scene(goods.pictures[0], goods.shortTitle, boastsOf(goods)[0], 1)
      return frame
    },
  )

/** A short video that shows goods from three sides, drawn when it is first watched. */
export const film = (goods: Shown) => {
  const { pictures, shortTitle, intro } = goods
  return cached({ film: [width, height], pictures, shortTitle, intro }, async () => {
    // Scenes are drawn at the same time, but Promise.all returns them in the order of the boasts.
    const scenes = await Promise.all(boastsOf(goods).map((boast, index) => scene(pictures[index], shortTitle, boast)))
    return webm(scenes.flat(), { width, height, every })
  })
}
