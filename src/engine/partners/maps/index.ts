/*
 * Puts a drawn map into an element of a page and lets fingers move and zoom it. The centre in
 * metres and the zoom are the shared state: gestures, pins and zoom calls change them and ask for
 * a new frame, and `draw` derives everything visible from them. Pins are elements above the
 * canvas, moved to their places after the ground is painted.
 */
import { followFingers } from '../../device/fingers'
import type { Location } from '../../device/types'
import type { PhoneContext } from '../../phone/world'
import type { Maps, MapView } from '../types'
import { drawGround } from './ground'

const zooms = { least: 4, most: 19 }

/** The space in pixels between the pins and the edges, where a page may have buttons. */
const border = { aside: 50, above: 130 }

/** Pixels for each metre. */
const scaleOf = (zoom: number) => 2 ** (zoom - 18)

/** Mercator projection: turns a place into metres. */
const metres = ({ lon, lat }: { lon: number; lat: number }) => ({
  x: lon * 111_320,
  y: (-Math.log(Math.tan(Math.PI / 4 + (lat * Math.PI) / 360)) * 180 * 111_320) / Math.PI,
})

/**
 * Pins start in the upper left corner and are moved by `transform`. They ignore the pointer, so a
 * drag that begins on a pin still reaches the canvas.
 */
const pinned = 'position: absolute; top: 0; left: 0; pointer-events: none;'
const userStyle = `${pinned} width: 16px; height: 16px; margin: -8px; border: 3px solid #fff; border-radius: 50%;
  box-sizing: border-box; background: #2b7ff2; box-shadow: 0 0 0 12px #2b7ff233, 0 1px 4px #0006;`

export const createMaps = ({ online }: Pick<PhoneContext, 'online'>, location: Location): Maps => ({
  async open(into, { lon, lat, zoom }) {
    // Offline, the element keeps its former content and the caller gets no map.
    if (!online()) return undefined
    const page = into.ownerDocument
    const canvas = page.createElement('canvas')
    const note = page.createElement('small')
    note.textContent = '示意地图'
    note.style.cssText = `${pinned} top: auto; bottom: 6px; left: 8px; color: #8b8577; font-size: 11px`
    const view = page.createElement('div')
    view.style.cssText = 'position: relative; height: 100%; overflow: hidden'
    canvas.style.cssText = 'width: 100%; height: 100%; cursor: grab'
    view.append(canvas, note)
    into.replaceChildren(view)

    const centre = metres({ lon, lat })
    const pins = new Map<string | number, { element: HTMLElement; place: { x: number; y: number } }>()
    let isDue = false

    function draw() {
      // Cleared first, so that a change after this frame can request the next one.
      isDue = false
      const scale = scaleOf(zoom)
      const { clientWidth, clientHeight } = canvas
      const [width, height] = [clientWidth / scale, clientHeight / scale]
      const [left, top] = [centre.x - width / 2, centre.y - height / 2]

      const density = page.defaultView?.devicePixelRatio ?? 1
      // Setting the size also clears the canvas and resets its transformation. Without that, the
      // scaling below would add up from frame to frame.
      Object.assign(canvas, { width: clientWidth * density, height: clientHeight * density })
      const context = canvas.getContext('2d')!
      context.scale(density, density)
      drawGround(context, { x: left, y: top, width, height, scale })
      for (const { element, place } of pins.values())
        element.style.transform = `translate(${(place.x - left) * scale}px, ${(place.y - top) * scale}px)`
    }

    function drawSoon() {
      // Several changes before the next frame share one drawing.
      if (!isDue) requestAnimationFrame(draw)
      isDue = true
    }

    function zoomTo(wanted: number) {
      zoom = Math.max(zooms.least, Math.min(zooms.most, wanted))
      drawSoon()
    }

    function pin(id: string | number, element: HTMLElement, at: { lon: number; lat: number }) {
      // An id stands for one pin. Pinning it again removes the old element, so the user's dot
      // moves instead of doubling.
      pins.get(id)?.element.remove()
      pins.set(id, { element, place: metres(at) })
      view.append(element)
      drawSoon()
    }

    /** Moves and zooms the map so that all pins are visible. */
    function showPins() {
      // Needs at least one pin, as the extent of an empty list is infinite. `showUser` pins the
      // dot before it calls this.
      const places = [...pins.values()].map(({ place }) => place)
      const extent = (values: number[]) => ({ from: Math.min(...values), to: Math.max(...values) })
      const [across, down] = [extent(places.map(({ x }) => x)), extent(places.map(({ y }) => y))]
      Object.assign(centre, { x: (across.from + across.to) / 2, y: (down.from + down.to) / 2 })
      const scale = Math.min(
        (canvas.clientWidth - 2 * border.aside) / (across.to - across.from || 1),
        (canvas.clientHeight - 2 * border.above) / (down.to - down.from || 1),
      )
      // Only zooms out, never in. Pins 600 metres apart on a canvas 400 wide give (400 - 100) /
      // 600 = 0.5, which is zoom 17.
      zoomTo(Math.min(zoom, 18 + Math.log2(scale)))
    }

    followFingers(canvas, {
      move(x, y) {
        centre.x -= x / scaleOf(zoom)
        centre.y -= y / scaleOf(zoom)
        drawSoon()
      },
      /** The point between the fingers stays where it is. */
      zoom(factor, x, y) {
        const before = scaleOf(zoom)
        zoomTo(zoom + Math.log2(factor))
        // Uses the zoom after it was limited, so the map doesn't slide at the ends of the range.
        // `x` and `y` count from the middle of the canvas: at 100 pixels, going from scale 1 to 2
        // moves the centre by 50 metres, and the point stays put.
        const nearer = 1 / before - 1 / scaleOf(zoom)
        centre.x += x * nearer
        centre.y += y * nearer
      },
    })
    // The observer also reports when it starts, which brings the first drawing.
    new page.defaultView!.ResizeObserver(drawSoon).observe(canvas)

    const map: MapView = {
      zoomTo,
      async showUser({ follow = false } = {}) {
        const found = await location.locate()
        // A result with a status ends the call here, and a former dot stays where it was.
        if (!found.status) return
        const dot = page.createElement('i')
        dot.style.cssText = userStyle
        pin('user', dot, found)
        if (follow) showPins()
      },
      mark({ id, picture, ...at }) {
        const marker = page.createElement('img')
        // The lower edge of the picture stands on the place.
        marker.style.cssText = `${pinned} height: 40px; translate: -50% -100%`
        // The style's `translate` is separate from the `transform` that `draw` sets, so both
        // shifts apply.
        Object.assign(marker, { alt: '', src: picture })
        pin(id, marker, at)
      },
    }
    return map
  },
})
