import { full, height, radius, side, width, type Position } from './rules'

/** Fills the outline of the piece, or clips to it. The notch at its left edge is left out. */
function trace(context: CanvasRenderingContext2D, use: 'fill' | 'clip', { x, y }: Position) {
  context.fillStyle = '#fff'
  context.beginPath()
  context.rect(x, y, side, side)
  context.arc(x + side / 2, y - radius + 2, radius, 0, 2 * Math.PI)
  context.closePath()
  context.moveTo(x + side + 2 * radius - 2, y + side / 2)
  context.arc(x + side + radius - 2, y + side / 2, radius, 0, 2 * Math.PI)
  context[use]()

  // From here on, drawing over white pixels erases them.
  context.globalCompositeOperation = 'xor'
  context.beginPath()
  context.arc(x, y + side / 2, radius, -Math.PI / 2, Math.PI / 2)
  context.fill()
}

/** Draws the picture with a hole in it, and the piece that fits there. */
export function drawPuzzle(
  picture: HTMLCanvasElement,
  piece: HTMLCanvasElement,
  image: HTMLImageElement,
  hole: Position,
) {
  const sharpness = Math.ceil(devicePixelRatio)
  const draw = (canvas: HTMLCanvasElement, size: number, left: number, use: 'fill' | 'clip') => {
    canvas.width = size * sharpness
    canvas.height = height * sharpness
    const context = canvas.getContext('2d')!
    context.scale(sharpness, sharpness)
    context.translate(-left, 0)
    trace(context, use, hole)
    context.drawImage(image, 0, 0, width, height)
  }
  draw(picture, width, 0, 'fill')
  draw(piece, full, hole.x, 'clip')
}
