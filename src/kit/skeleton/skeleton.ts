import { nextTick, onBeforeUnmount, onMounted, watch } from 'vue'
import './skeleton.css'

interface SkeletonOptions {
  backgroundColor?: string
  /** How much of the window stays free above and below, in pixels: a fixed header, a bar. */
  top?: number
  bottom?: number
}

interface Box {
  left: number
  top: number
  width: number
  height: number
}

/** Pixels in one rem of the 1080-wide design, whatever design the page has. */
const rem = () => window.innerWidth / 10.8

/** Neighbours keep a gap; an element may tell its own size in rem. */
function inset(element: Element): Box {
  const { left, top, width, height } = element.getBoundingClientRect()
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

/** The marks on elements of a sample, in the order in which they are drawn, and the box that each stands for. */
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
    return { ...box, height: Math.min(box.height, 0.4 * rem()) }
  },
}

function draw(element: Element, mark: string): HTMLElement[] {
  const isSquare = element.getAttribute(mark) === 'false'
  const { left, top, width, height } = marks[mark](element)
  element.removeAttribute(mark)
  if (top > screen.height) return []
  const bone = document.createElement('i')
  bone.className = isSquare ? `${mark} square` : mark
  Object.assign(bone.style, { left: `${left}px`, top: `${top}px`, width: `${width}px`, height: `${height}px` })
  return [bone]
}

/** Covers the page with a layer, and draws on it what the marked elements below will look like. */
export function createSkeleton({ backgroundColor = 'var(--ground)', top = 0, bottom = 0 }: SkeletonOptions = {}) {
  // What stood for the whole page goes when a part of it knows better.
  document.querySelector('.skeleton')?.remove()
  const layer = addLayer()
  return {
    canvas() {
      for (const mark of Object.keys(marks))
        layer.append(...[...document.querySelectorAll(`[${mark}]`)].flatMap((element) => draw(element, mark)))
      layer.classList.toggle('plain', !layer.hasChildNodes())
    },
    removecanvas: () => layer.remove(),
  }

  function addLayer() {
    const layer = document.createElement('div')
    layer.className = 'skeleton'
    Object.assign(layer.style, { backgroundColor, top: `${top}px`, bottom: `${bottom}px` })
    return document.body.appendChild(layer)
  }
}

/** So long after the data is drawn the skeleton goes, so that it doesn't flicker. */
const usualLinger = 400

/** Shows a skeleton of the page's sample until its data is there, and a moment longer. */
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
