import { nextTick, onBeforeUnmount, onMounted, watch } from 'vue'
import './skeleton.css'

interface SkeletonOptions {
  backgroundColor?: string
  /** Covers only this element, down to the end of the window. The layer moves with the element. */
  place?: HTMLElement
  /** The space in pixels that stays free above, such as for a fixed header. */
  top?: number
  /** The space in pixels that stays free below. */
  bottom?: number
}

interface Box {
  left: number
  top: number
  width: number
  height: number
}

/** One rem of the 1080 pixels wide design, in pixels. Pages with another design use it, too. */
const rem = () => window.innerWidth / 10.8

/** The box of an element without its padding. */
function contentOf(element: Element): Box {
  const { left, top, width, height } = element.getBoundingClientRect()
  const style = getComputedStyle(element)
  const [above, right, below, before] = ['top', 'right', 'bottom', 'left'].map((side) =>
    parseFloat(style.getPropertyValue(`padding-${side}`)),
  )
  return { left: left + before, top: top + above, width: width - before - right, height: height - above - below }
}

/** A box that is smaller than the element, so that neighbours don't touch. The element can set its size in rem. */
function inset(element: Element): Box {
  const { left, top, width, height } = contentOf(element)
  const size = (mark: string, measured: number) => {
    const told = Number(element.getAttribute(mark))
    return told ? told * rem() : Math.max(0, measured - 0.4 * rem())
  }
  return {
    left: left + 0.2 * rem(),
    top: top + 0.2 * rem(),
    width: size('skeleton-width', width),
    height: size('skeleton-height', height),
  }
}

/** The attributes that mark elements of a sample, and the box that is drawn for each. They are drawn in this order. */
const marks: Record<string, (element: Element) => Box> = {
  'skeleton-block': (element) => element.getBoundingClientRect(),
  'skeleton-round': (element) => {
    const box = inset(element)
    const side = Math.min(box.width, box.height)
    return { ...box, width: side, height: side }
  },
  'skeleton-square': inset,
  'skeleton-row': (element) => {
    const box = inset(element)
    const { top, height } = contentOf(element)
    // A line with small letters would be too thin.
    const least = Math.min(height * 0.6, 0.3 * rem())
    if (box.height < least) return { ...box, top: top + (height - least) / 2, height: least }
    return { ...box, height: Math.min(box.height, 0.4 * rem()) }
  },
}

/** Attributes for single elements. Elements inside them aren't marked. */
const things = ':is([skeleton-round], [skeleton-square], [skeleton-row])'

/** Whether an element shows text. Empty ones get some characters during the measurement. */
const isText = (element: Element) =>
  element.matches(':is(h2, h3, h4, p, span, b, strong, em, time, dd):empty') ||
  [...element.childNodes].some((node) => node.nodeType === Node.TEXT_NODE && !['', ' '].includes(node.nodeValue!))

/** Marks cards and the pictures and texts in them if the sample doesn't mark them. */
function markOthers(top: number) {
  for (const card of document.querySelectorAll('.card:not([skeleton-block], [skeleton-block] *)'))
    card.toggleAttribute('skeleton-block', card.getBoundingClientRect().top >= top)

  const unmarked = (selector: string) =>
    document.querySelectorAll(`[skeleton-block] ${selector}:not(${things}, ${things} *, :has(${things}))`)
  for (const picture of unmarked('.lazy-image'))
    picture.setAttribute(picture.matches('.avatar') ? 'skeleton-round' : 'skeleton-square', '')
  const texts = [...unmarked(':not(.icon, .lazy-image, button, img, input)')].filter(isText)
  for (const text of texts) if (!texts.includes(text.parentElement!)) text.setAttribute('skeleton-row', '')
}

function draw(element: Element, mark: string, origin: DOMRect): HTMLElement[] {
  const isSquare = element.getAttribute(mark) === 'false'
  const { left, top, width, height } = marks[mark](element)
  if (top > screen.height || !width || !height) return []
  const bone = document.createElement('i')
  bone.className = isSquare ? `${mark} square` : mark
  Object.assign(bone.style, {
    left: `${left - origin.left}px`,
    top: `${top - origin.top}px`,
    width: `${width}px`,
    height: `${height}px`,
  })
  return [bone]
}

/**
 * Covers the page with a layer that shows grey shapes in place of the elements below. Goods lists need no sample. On
 * other pages without a sample nothing is drawn, and their footer shows that they load.
 */
export function createSkeleton({
  backgroundColor = 'var(--ground)',
  place,
  top = place?.getBoundingClientRect().top ?? 0,
  bottom = 0,
}: SkeletonOptions = {}) {
  // Only one skeleton is shown. One for a part of the page replaces the one for the whole page.
  document.querySelector('.skeleton')?.remove()
  const layer = addLayer()
  return {
    canvas() {
      document.body.classList.add('measured')
      markOthers(top)
      const origin = layer.getBoundingClientRect()
      for (const mark of Object.keys(marks))
        layer.append(...[...document.querySelectorAll(`[${mark}]`)].flatMap((element) => draw(element, mark, origin)))
      for (const mark of Object.keys(marks))
        for (const element of document.querySelectorAll(`[${mark}]`)) element.removeAttribute(mark)
      document.body.classList.remove('measured')
      if (layer.hasChildNodes()) return
      const goods = document.querySelector('.card-grid')
      if (goods) layer.classList.add('plain-goods', goods.matches('.pairs') ? 'pairs' : 'rows')
      else layer.remove()
    },
    removecanvas: () => layer.remove(),
  }

  function addLayer() {
    const layer = document.createElement('div')
    layer.className = place ? 'skeleton in-place' : 'skeleton'
    const size = place ? { height: `${innerHeight - top}px` } : { top: `${top}px`, bottom: `${bottom}px` }
    Object.assign(layer.style, { backgroundColor, ...size })
    return (place ?? document.body).appendChild(layer)
  }
}

/** The skeleton stays for this many milliseconds after the data is drawn, so that it doesn't flicker. */
const usualLinger = 400

/** Shows grey shapes in place of the page's sample until `isDone` returns true. */
export function useSkeleton(isDone: () => boolean, options: () => SkeletonOptions = () => ({}), linger = usualLinger) {
  onMounted(() => {
    if (isDone()) return
    const skeleton = createSkeleton(options())
    skeleton.canvas()
    const stop = watch(isDone, async () => {
      stop()
      await nextTick()
      setTimeout(skeleton.removecanvas, linger)
    })
    onBeforeUnmount(skeleton.removecanvas)
  })
}
