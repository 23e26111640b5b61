/*
 * Turns the list of illustration names into finished drawings, one square per name. Each is cut
 * out by object, centred on a transparent 240 pixel square and filed under art/. The names serve
 * both as lookup keys and as file names, so a name that the set lacks rejects the whole result.
 */
import { object, square, type Drawings } from './parts.ts'

/** Illustrations that screens use as they are, under art/ by their names in the set. */
const names = [
  'admission-tickets',
  'alarm-clock',
  'bell',
  'card-file-box',
  'chart-increasing',
  'cinema',
  'clipboard',
  'coin',
  'convenience-store',
  'credit-card',
  'crown',
  'crying-face',
  'delivery-truck',
  'department-store',
  'fire',
  'fuel-pump',
  'gem-stone',
  'handshake',
  'hotel',
  'hourglass-not-done',
  'laptop',
  'light-bulb',
  'locked',
  'magnifying-glass-tilted-left',
  'megaphone',
  'mobile-phone',
  'oncoming-taxi',
  'package',
  'party-popper',
  'red-envelope',
  'robot',
  'rocket',
  'round-pushpin',
  'shield',
  'shopping-bags',
  'shopping-cart',
  'spiral-calendar',
  'star',
  'takeout-box',
  'thumbs-up',
  'trophy',
  'warning',
  'wrapped-gift',
  'yen-banknote',
]

export async function art(): Promise<Drawings> {
  // All cut-outs start at once. A size of 236 in a square of 240 leaves 2 pixels free on each
  // side.
  const drawn = names.map(async (name) => [`art/${name}.webp`, square(240, await object(name, 120, 120, 236))] as const)
  return Object.fromEntries(await Promise.all(drawn))
}
