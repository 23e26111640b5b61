/*
 * Reshapes a face and then changes its skin, straight on a canvas. Two lists of points, one for
 * each axis, say where the edges of strips move, and the picture is copied piece by piece to the
 * new edges. Softening, tints and blush follow on the same canvas, so they work on the reshaped
 * face. Settings count as percentages of the strongest effect.
 */
import type { Beauty } from '../types'
import { size, type Face } from './camera'

/** How much each effect changes at its highest setting. */
const strongest = { slimmer: 0.14, shorter: 0.2, eyes: 0.3, soft: 0.55, white: 0.5, ruddy: 0.45, blush: 1 }

/** Moves points along one side of the picture. The parts between two points are stretched or squeezed. */
type Line = [from: number, to: number][]

/**
 * Both edges are rounded before the length is taken, so neighbouring parts share an edge and leave
 * no seam. A part that goes from 10.4 to 20.6 starts at 10 with length 11, and the next one begins
 * at 21.
 */
const sections = (line: Line) =>
  line.slice(1).map(([end, newEnd], index) => {
    const [start, newStart] = line[index]
    return {
      start,
      length: end - start,
      to: Math.round(newStart),
      newLength: Math.round(newEnd) - Math.round(newStart),
    }
  })

function across({ faceSlimming }: Beauty, { x, radius }: Face): Line {
  const narrower = radius * (1 - (strongest.slimmer * faceSlimming) / 100)
  return [
    [0, 0],
    [x - 2 * radius, x - 2 * radius],
    [x - radius, x - narrower],
    [x + radius, x + narrower],
    [x + 2 * radius, x + 2 * radius],
    [size.width, size.width],
  ]
}

/**
 * With a radius of 100 and both settings at 100, the eye strip of 50 grows by 7.5 up and down, and
 * the chin strip of 70 shrinks by 14. The strip below the chin takes up the difference.
 */
function down({ eyeEnlarging, faceShortening }: Beauty, { y, radius }: Face): Line {
  const [eyes, chin] = [radius * 0.5, radius * 0.7]
  const larger = (eyes * strongest.eyes * eyeEnlarging) / 100 / 2
  const shorter = (chin * strongest.shorter * faceShortening) / 100
  const top = y - radius * 0.25
  return [
    [0, 0],
    [top - radius, top - radius],
    [top, top - larger],
    [top + eyes, top + eyes + larger],
    [y + radius * 0.5, y + radius * 0.5],
    [y + radius * 0.5 + chin, y + radius * 0.5 + chin - shorter],
    [y + radius * 3, y + radius * 3],
    [size.height, size.height],
  ]
}

const soft = document.createElement('canvas')
Object.assign(soft, { width: size.width / 6, height: size.height / 6 })

/** Softens the picture by drawing a blurred copy over it. */
function smoothen(canvas: CanvasRenderingContext2D, strength: number) {
  // Shrinking to a sixth and enlarging again is what blurs. This reads the target canvas itself,
  // so the reshaped picture must be on it already.
  soft.getContext('2d')!.drawImage(canvas.canvas, 0, 0, soft.width, soft.height)
  canvas.globalAlpha = strength
  canvas.drawImage(soft, 0, 0, size.width, size.height)
}

function tint(canvas: CanvasRenderingContext2D, colour: string, strength: number) {
  canvas.globalAlpha = strength
  canvas.fillStyle = colour
  canvas.fillRect(0, 0, size.width, size.height)
}

function blush(canvas: CanvasRenderingContext2D, { x, y, radius }: Face, strength: number) {
  canvas.globalAlpha = strength
  for (const side of [-1, 1]) {
    const [cheek, height] = [x + side * radius * 0.55, y + radius * 0.3]
    const colour = canvas.createRadialGradient(cheek, height, 0, cheek, height, radius * 0.45)
    colour.addColorStop(0, '#ff5c6c')
    colour.addColorStop(1, '#ff5c6c00')
    canvas.fillStyle = colour
    canvas.fillRect(cheek - radius, height - radius, radius * 2, radius * 2)
  }
}

/** Draws the picture with the anchor's beauty settings. */
export function retouch(canvas: CanvasRenderingContext2D, picture: HTMLCanvasElement, beauty: Beauty, face: Face) {
  for (const row of sections(down(beauty, face)))
    for (const column of sections(across(beauty, face)))
      canvas.drawImage(
        picture,
        ...([column.start, row.start, column.length, row.length] as const),
        ...([column.to, row.to, column.newLength, row.newLength] as const),
      )

  canvas.save()
  smoothen(canvas, (strongest.soft * beauty.smoothing) / 100)
  // Set after the blurred copy, which has to mix normally. The restore below keeps mode and
  // opacity out of the next drawing.
  canvas.globalCompositeOperation = 'soft-light'
  tint(canvas, '#fff', (strongest.white * beauty.whitening) / 100)
  tint(canvas, '#ff5a5a', (strongest.ruddy * beauty.ruddiness) / 100)
  blush(canvas, face, (strongest.blush * beauty.cheekBlush) / 100)
  canvas.restore()
}
