/**
 * One observer serves the whole page. A long list marks its parts with `data-part`. The elements in a part are observed
 * only after the part has come into view, so that a thousand pictures cost no more than those on the screen.
 */
let observer: IntersectionObserver | undefined

const waiting = new WeakMap<Element, () => void>()
const seenParts = new WeakSet<Element>()

// With the document as its root, a page that is next to the shown one in a frame group loads its first pictures, too.
const observe = () =>
  new IntersectionObserver(
    (entries) => {
      for (const { target, isIntersecting } of entries) if (isIntersecting) arrive(target)
    },
    { root: document },
  )

function arrive(element: Element) {
  observer!.unobserve(element)
  if (element.hasAttribute('data-part')) {
    seenParts.add(element)
    for (const inside of element.querySelectorAll('*')) if (waiting.has(inside)) observer!.observe(inside)
  }
  const run = waiting.get(element)
  waiting.delete(element)
  run?.()
}

/** Calls `run` once, when the element comes into view. */
export function whenInView(element: Element, run: () => void) {
  const part = element.closest('[data-part]')
  waiting.set(element, run)
  observer ??= observe()
  observer.observe(part && !seenParts.has(part) ? part : element)
}

export function stopWaiting(element: Element) {
  waiting.delete(element)
  observer?.unobserve(element)
}
