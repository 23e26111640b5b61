/* The sizes of the puzzle in pixels, and the rules for a solution. */

export const width = 340
export const height = 205
/** The piece is a square with a round tab at the top and one at the right. `radius` is that of the tabs. */
export const side = 42
export const radius = 10
export const full = side + 2 * radius
const sliderWidth = 40

export interface Position {
  x: number
  y: number
}

const between = (least: number, most: number) => Math.round(least + Math.random() * (most - least))

/** A random position for the hole. It keeps away from the edges, and from the start of the piece. */
export const randomHole = (): Position => ({
  x: between(full + 10, width - full - 10),
  y: between(10 + 2 * radius, height - full - 10),
})

/** The position of the piece when the slider was dragged by `travel`. */
export const pieceLeft = (travel: number) => (travel * (width - 60)) / (width - sliderWidth)

export const isOnTrack = (travel: number) => travel >= 0 && travel + 38 < width

export const isPlaced = (left: number, { x }: Position) => Math.abs(Math.trunc(left) - x) < 10

/**
 * Whether a drag was made by hand. A program moves in an exactly level line, for which the mean and the deviation are
 * both zero.
 */
export function isByHand(trail: number[]): boolean {
  const mean = trail.reduce((sum, offset) => sum + offset, 0) / trail.length
  const spread = trail.reduce((sum, offset) => sum + (offset - mean) ** 2, 0) / trail.length
  return mean !== Math.sqrt(spread)
}
