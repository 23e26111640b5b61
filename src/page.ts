/** The entry of the document in which every page runs. All of this is loaded before it is known which page that is. */
import { createApp, type Component } from 'vue'
import { servePages } from '@/engine/page/runtime'
import { routeOf, startPageServices } from '@/core'
import { scalePage, type Design } from '@/kit/scaling'
import '@/kit/styles/base.css'

interface PageModule {
  default: Component
  /** The width of the screen's design: 1080 when the page doesn't say. */
  design?: Design
}

const pages = import.meta.glob<PageModule>('/src/*/pages/*/*.vue')

const byRoute = new Map(
  Object.entries(pages).map(([file, load]) => [file.split('/pages/')[1].replace('.vue', ''), load]),
)

servePages<PageModule>({
  load: (page) => byRoute.get(routeOf(page))?.(),
  show({ default: page, design }) {
    scalePage(design)
    const app = createApp(page)
    // Otherwise Vue would keep the failures of the built app to itself.
    app.config.errorHandler = reportError
    app.mount('#app')
    startPageServices()
  },
})
