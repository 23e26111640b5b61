/** No picture that people send needs more pixels on a side. */
const largestSide = 1600

/**
 * A picture as JPEG, small enough to send: a camera takes many times what a screen shows. One that can't be read stays as
 * it is.
 */
export async function lighter(picture: Blob): Promise<Blob> {
  const bitmap = await createImageBitmap(picture).catch(() => undefined)
  if (!bitmap) return picture
  const shrink = Math.min(1, largestSide / Math.max(bitmap.width, bitmap.height))
  const canvas = new OffscreenCanvas(Math.round(bitmap.width * shrink), Math.round(bitmap.height * shrink))
  const context = canvas.getContext('2d')!
  // What was transparent would turn black.
  context.fillStyle = '#fff'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.drawImage(bitmap, 0, 0, canvas.width, canvas.height)
  return canvas.convertToBlob({ type: 'image/jpeg', quality: 0.5 })
}
