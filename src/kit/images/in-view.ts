/**
 * One observer watches the pictures of the whole page. A long list marks its parts with `data-part`; the pictures of a
 * part are watched once it has come into view itself, so that a thousand of them cost no more than those on screen.
 */
let observer: IntersectionObserver | undefined

const waiting = new WeakMap<Element, () => void>()
const seenParts = new WeakSet<Element>()

// The document as root: a page that is swiped in later has its first pictures ready.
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

/** Runs something once, when the element comes into view. */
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
