/** Some people get dizzy by what moves for show, and have told their system so. */
export const isStill = () => matchMedia('(prefers-reduced-motion: reduce)').matches

/** How a page scrolls to another place by itself. */
export const gliding = (): ScrollBehavior => (isStill() ? 'instant' : 'smooth')
