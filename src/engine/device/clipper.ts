/*
 * Shows a picture under a fixed box, lets the user move and zoom it, and cuts out what lies in the
 * box as a JPEG. The shared state is `place`: the distance of the picture's centre from the box's
 * centre in screen pixels, and the zoom. Gestures and `reset` change it and end in `moveTo`, which
 * keeps the box covered, and `cut` converts it back to pixels of the picture. The scale depends on
 * the picture's natural size, so the first `reset` and each `cut` wait for loading.
 */
import { whiteGround } from './camera/shrink-picture'
import { followFingers } from './fingers'
import type { Clipping, Files } from './types'

interface Size {
  width: number
  height: number
}

/** The longest side of a cut picture, in pixels. */
const largestSide = 1080
const mostZoom = 4

const middle = 'position: absolute; top: 50%; left: 50%; max-width: none;'
const boxStyle = `${middle} translate: -50% -50%; pointer-events: none;
  border: 1px solid var(--clip-border, #fffffff0); box-shadow: 0 0 0 2000px var(--clip-shade, #0000008c);`

/**
 * Fills an element with a picture that the user moves and zooms below a box. The picture always covers the whole box.
 * The CSS variables `--clip-border` and `--clip-shade` colour the box and what lies around it.
 */
export function clipIn(into: HTMLElement, address: string, box: Size) {
  const create = <Name extends 'img' | 'div'>(name: Name, style: string) => {
    const element = into.ownerDocument.createElement(name)
    element.style.cssText = style
    return element
  }
  const picture = create('img', `${middle} background: #fff`)
  const frame = create('div', boxStyle)
  Object.assign(frame.style, { width: `${box.width}px`, height: `${box.height}px` })
  const table = create('div', 'position: relative; height: 100%; overflow: hidden; cursor: grab')
  table.append(picture, frame)
  into.replaceChildren(table)

  const place = { x: 0, y: 0, zoom: 1 }

  /** Screen pixels for each pixel of the picture. */
  const scale = () => place.zoom * Math.max(box.width / picture.naturalWidth, box.height / picture.naturalHeight)

  // The picture may move by half of what sticks out of the box. A picture of 1200 × 600 in a box
  // of 300 × 300 has the scale 0.5 and is shown as 600 × 300, so `x` stays within ±150 and `y` is
  // 0.
  function moveTo(x: number, y: number) {
    const spare = (natural: number, side: number) => (natural * scale() - side) / 2
    const [spareX, spareY] = [spare(picture.naturalWidth, box.width), spare(picture.naturalHeight, box.height)]
    place.x = Math.max(-spareX, Math.min(spareX, x))
    place.y = Math.max(-spareY, Math.min(spareY, y))
    picture.style.width = `${picture.naturalWidth * scale()}px`
    picture.style.translate = `calc(-50% + ${place.x}px) calc(-50% + ${place.y}px)`
  }

  function zoomTo(zoom: number) {
    const before = place.zoom
    place.zoom = Math.max(1, Math.min(mostZoom, zoom))
    // The offset grows with the zoom, so the same point stays in the middle of the box: from zoom
    // 1 to 2, an `x` of 50 becomes 100. The limited zoom is used, so pinching beyond the limit
    // moves nothing.
    moveTo((place.x * place.zoom) / before, (place.y * place.zoom) / before)
  }

  function reset() {
    place.zoom = 1
    moveTo(0, 0)
  }

  followFingers(table, {
    move: (x, y) => moveTo(place.x + x, place.y + y),
    zoom: (factor) => zoomTo(place.zoom * factor),
  })
  const loaded = new Promise((resolve) => {
    picture.onload = resolve
    // A failure resolves the promise, too, so that `cut` can answer `null` and doesn't wait for
    // ever.
    picture.onerror = resolve
  })
  void loaded.then(reset)
  Object.assign(picture, { alt: '', draggable: false, src: address })

  return {
    reset,
    /** The part of the picture that lies in the box; `null` if the picture couldn't be loaded. */
    async cut(quality: number) {
      await loaded
      if (!picture.naturalWidth) return null
      const [width, height] = [box.width / scale(), box.height / scale()]
      // A part 2160 pixels wide is halved, but a small one is never enlarged.
      const shrink = Math.min(1, largestSide / Math.max(width, height))
      const canvas = document.createElement('canvas')
      Object.assign(canvas, { width: Math.round(width * shrink), height: Math.round(height * shrink) })
      // In the example of `moveTo` the box covers 600 pixels of the picture. With `x` at 150,
      // `left` is 300 - 150 / 0.5 = 0, the picture's left edge.
      const left = (picture.naturalWidth - width) / 2 - place.x / scale()
      const top = (picture.naturalHeight - height) / 2 - place.y / scale()
      whiteGround(canvas).drawImage(picture, left, top, width, height, 0, 0, canvas.width, canvas.height)
      return new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', quality))
    },
  }
}

export const createClipper = (files: Files) => ({
  open(into: HTMLElement, { path, box }: { path: string; box: Size }): Clipping {
    const { reset, cut } = clipIn(into, files.url(path), box)
    return {
      reset,
      async save(path) {
        const picture = await cut(1)
        if (picture) files.write(path, picture)
        return picture !== null
      },
    }
  },
})
