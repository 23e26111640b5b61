import { setTitle } from '@/engine/page'

/** Calls the page like its first heading, also when that changes. Until it has one, it is called like its window. */
export function followHeading() {
  function update() {
    const title = document.querySelector('h1')?.textContent.trim()
    if (title && title !== document.title) setTitle(title)
  }
  new MutationObserver(update).observe(document.body, { childList: true, characterData: true, subtree: true })
  update()
}
