/*
 * Draws a square picture for each sample photo of the camera: the object it is named after, on a
 * tinted ground with a shadow.
 */
import { photos } from '../../src/engine/device/camera/samples.ts'
import { gradient, object, shadow, square, type Drawings } from './parts.ts'

/** The pictures in the album of a new phone. */
export async function album(): Promise<Drawings> {
  const drawn = photos.map(async (name, place) => {
    // Neighbours are 47 degrees apart: place 8 gets 376 % 360 = 16.
    const hue = (place * 47) % 360
    const ground = gradient('ground', `hsl(${hue}, 80%, 97%)`, `hsl(${hue}, 60%, 86%)`)
    const picture = `${ground}<rect width="600" height="600" fill="url(#ground)"/>${shadow(300, 462, 360)}`
    return [`album/${name}.webp`, square(600, picture + (await object(name, 300, 300, 324)))] as const
  })
  return Object.fromEntries(await Promise.all(drawn))
}
