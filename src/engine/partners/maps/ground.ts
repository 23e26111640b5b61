/*
 * The drawn ground of the map. Nobody has surveyed it: roads, parks and rivers follow from the place itself, so that each
 * part of the world always looks the same.
 */

/** What is to be seen, in metres, and how many pixels one takes. */
export interface Section {
  x: number
  y: number
  width: number
  height: number
  scale: number
}

const land = '#f3f0e9'
const green = '#cfe7c4'
const water = '#a8d2ea'
const kerb = '#d9d3c7'

/** Parallel roads, `gap` metres apart. They show from a scale on at which they have room. */
const roads = [
  { gap: 190, width: 9, colour: '#fff', from: 0.12 },
  { gap: 760, width: 22, colour: '#fff', from: 0.03 },
  { gap: 3800, width: 42, colour: '#fbe09a', from: 0.004 },
  { gap: 38_000, width: 90, colour: '#f7c873', from: 0 },
]
const river = { gap: 41_000, width: 420 }
const park = 760

/** The same number between 0 and 1 for the same place. */
function chance(a: number, b: number): number {
  const value = Math.sin(a * 127.1 + b * 311.7) * 43_758.5453
  return value - Math.floor(value)
}

/** Numbers of the lines of a net that cross a stretch, with one to spare on each side. */
function* lines(from: number, length: number, gap: number) {
  for (let n = Math.floor(from / gap) - 1; n <= (from + length) / gap + 1; n++) yield n
}

export function drawGround(canvas: CanvasRenderingContext2D, { x, y, width, height, scale }: Section) {
  const toX = (metres: number) => (metres - x) * scale
  const toY = (metres: number) => (metres - y) * scale

  /** Adds lines that run from top to bottom, or across, and bend a little on their way. */
  function trace(gap: number, bend: number, isAcross: boolean) {
    const [start, length, across, breadth] = isAcross ? [x, width, y, height] : [y, height, x, width]
    for (const n of lines(across, breadth, gap)) {
      const place = (n + (chance(n, gap) - 0.5) * 0.4) * gap
      for (let step = 0; step <= 16; step++) {
        const along = start + (length * step) / 16
        const aside = place + Math.sin(along / (gap * 4) + n) * gap * bend
        const [left, top] = isAcross ? [toX(along), toY(aside)] : [toX(aside), toY(along)]
        if (step) canvas.lineTo(left, top)
        else canvas.moveTo(left, top)
      }
    }
  }

  function stroke(colour: string, pixels: number) {
    Object.assign(canvas, { strokeStyle: colour, lineWidth: pixels })
    canvas.stroke()
  }

  canvas.fillStyle = land
  canvas.fillRect(0, 0, width * scale, height * scale)

  canvas.fillStyle = green
  if (scale > 0.03)
    for (const column of lines(x, width, park))
      for (const row of lines(y, height, park))
        if (chance(column, row) < 0.13) canvas.fillRect(toX(column * park), toY(row * park), park * scale, park * scale)

  canvas.beginPath()
  trace(river.gap, 0.5, false)
  stroke(water, Math.max(1.5, river.width * scale))

  for (const { gap, width, colour, from } of roads) {
    if (scale < from) continue
    canvas.beginPath()
    trace(gap, 0.12, false)
    trace(gap, 0.12, true)
    const pixels = Math.max(1.5, width * scale)
    stroke(kerb, pixels + 1.5)
    stroke(colour, pixels)
  }
}
