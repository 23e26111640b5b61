/* The measures of the puzzle, in pixels, and what counts as solved. */

export const width = 340
export const height = 205
/** The piece is a square with a knob at its top and at its right. */
export const side = 42
export const radius = 10
export const full = side + 2 * radius
export const knob = 40

export interface Place {
  x: number
  y: number
}

const between = (least: number, most: number) => Math.round(least + Math.random() * (most - least))

/** Where the hole is: clear of the edges, and of the place where the piece starts. */
export const randomPlace = (): Place => ({
  x: between(full + 10, width - full - 10),
  y: between(10 + 2 * radius, height - full - 10),
})

/** How far the piece has moved when the knob has moved so far. */
export const pieceLeft = (travel: number) => (travel * (width - 60)) / (width - knob)

export const isOnTrack = (travel: number) => travel >= 0 && travel + 38 < width

export const isPlaced = (left: number, { x }: Place) => Math.abs(Math.trunc(left) - x) < 10

/** A hand wobbles. Of a level line, as a machine draws it, mean and deviation are both zero. */
export function isByHand(trail: number[]): boolean {
  const mean = trail.reduce((sum, offset) => sum + offset, 0) / trail.length
  const spread = trail.reduce((sum, offset) => sum + (offset - mean) ** 2, 0) / trail.length
  return mean !== Math.sqrt(spread)
}
