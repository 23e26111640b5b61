/*
 * Paints one landscape for the puzzle from back to front: sky, sun and clouds, two far hills,
 * trees, the deer, the near hill and the things on it. The list is awaited item by item and joined
 * in that order, so moving an entry changes what covers what.
 */
import { placedDeer } from './deer.ts'
import { object, type Drawings } from './parts.ts'

/**
 * The path must start at the left edge and end at the right one. From its end at x 680 the shape
 * drops to y 410, runs back along the bottom and closes up the left side.
 */
const hill = (color: string, path: string) => `<path fill="${color}" d="${path}V410H0Z"/>`

/** The picture of the puzzle before an SMS code. It has details everywhere, so that the hole is visible at each position. */
export async function captcha(): Promise<Drawings> {
  // The deer's chin would reach y 176 + 462 × 210 / 512 = 365, but the near hill, painted after
  // it, starts at about 332 there, so the deer peeps out from behind it.
  const content = [
    '<linearGradient id="sky" x2="0" y2="1"><stop stop-color="#6fb7f2"/><stop offset="1" stop-color="#ffe0c2"/></linearGradient>',
    '<rect width="680" height="410" fill="url(#sky)"/>',
    await object('sun', 560, 74, 110),
    await object('cloud', 150, 76, 130),
    await object('cloud', 390, 50, 90),
    hill('#8fd0a4', 'M0 250Q170 130 350 232T680 190'),
    hill('#5fb583', 'M0 310Q200 220 400 290T680 262'),
    await object('deciduous-tree', 90, 236, 150),
    await object('deciduous-tree', 610, 236, 130),
    await object('evergreen-tree', 500, 228, 130),
    placedDeer(226, 176, 210),
    hill('#3f9a6c', 'M0 366Q240 306 450 346T680 330'),
    await object('wrapped-gift', 470, 340, 90),
    await object('mushroom', 180, 358, 60),
    await object('tulip', 590, 360, 70),
  ]
  return { 'bg/captcha.webp': { width: 680, height: 410, content: content.join('') } }
}
