/** The longest side of a picture that is sent, in pixels. */
const largestSide = 1600

/** Makes a canvas white. JPEG has no transparency, so transparent parts of a picture would become black. */
export function whiteGround(canvas: HTMLCanvasElement | OffscreenCanvas) {
  const context = canvas.getContext('2d') as CanvasRenderingContext2D | OffscreenCanvasRenderingContext2D
  context.fillStyle = '#fff'
  context.fillRect(0, 0, canvas.width, canvas.height)
  return context
}

/**
 * Makes a picture smaller and turns it into a JPEG, as pictures of a camera are far too large to send. A picture that
 * the browser can't read stays as it is.
 */
export async function shrinkPicture(picture: Blob): Promise<Blob> {
  const bitmap = await createImageBitmap(picture).catch(() => undefined)
  if (!bitmap) return picture
  const shrink = Math.min(1, largestSide / Math.max(bitmap.width, bitmap.height))
  const canvas = new OffscreenCanvas(Math.round(bitmap.width * shrink), Math.round(bitmap.height * shrink))
  whiteGround(canvas).drawImage(bitmap, 0, 0, canvas.width, canvas.height)
  return canvas.convertToBlob({ type: 'image/jpeg', quality: 0.5 })
}
