import { setTitle } from '@/engine/page'

/**
 * Gives the page the name of its first heading, and follows changes. Without a heading, the page keeps the name of its
 * window.
 */
export function followHeading() {
  function update() {
    const title = document.querySelector('h1')?.textContent.trim()
    if (title && title !== document.title) setTitle(title)
  }
  new MutationObserver(update).observe(document.body, { childList: true, characterData: true, subtree: true })
  update()
}
