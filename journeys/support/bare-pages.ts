import type { Page } from '@playwright/test'
import type { Host } from '../../src/engine/contract'

declare global {
  interface Window {
    /** What the phone does for a bare page. */
    host: Host
    pageParam: unknown
    /** The calls, events and answers that have reached a bare page, the newest last. */
    heard: unknown[]
    takesBackKey: boolean
    goBack(): boolean
  }
}

const bare = `<!doctype html><script>
  const hear = (...news) => void heard.push(JSON.parse(JSON.stringify(news.filter((part) => part !== undefined))))
  Object.assign(window, {
    heard: [],
    preparePage: async () => true,
    async startPage({ pageParam }, host) {
      Object.assign(window, { host, pageParam })
      return {
        event: (name, payload) => (hear(name, payload), name === 'keyback' && Boolean(window.takesBackKey)),
        call: (name, args) => hear(name, ...args),
        answer: hear,
      }
    },
  })
</script>`

/** Replaces all pages by empty ones that only record what reaches them, to test the phone itself. */
export const useBarePages = (page: Page) =>
  page.route('**/page.html', (route) => route.fulfill({ contentType: 'text/html', body: bare }))
