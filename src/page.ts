/** The entry of the document in which every page runs. All of this is loaded before it is known which page that is. */
import '@/engine/substitutes'
import { createApp, type Component } from 'vue'
import { servePages } from '@/engine/page/runtime'
import { routeOf, startPageServices } from '@/core'
import { followHeading } from '@/kit/page-title'
import { scalePage, type Design } from '@/kit/scaling'
import '@/kit/styles/base.css'

interface PageModule {
  default: Component
  /** The width of the screen's design: 1080 when the page doesn't say. */
  design?: Design
  route: string
}

/** The script and the styles of each page, by route. The build writes this table into the phone's document. */
const { pages } = parent as unknown as { pages: Record<string, string[]> }

function addStyles(href: string) {
  const link = Object.assign(document.createElement('link'), { rel: 'stylesheet', href })
  document.head.append(link)
  return new Promise((resolve, reject) => {
    link.onload = resolve
    link.onerror = () => reject(new Error(`Unable to preload CSS for ${href}`))
  })
}

async function load(route: string): Promise<PageModule> {
  const [script, ...styles] = pages[route]
  const [module] = await Promise.all([import(/* @vite-ignore */ script), ...styles.map(addStyles)])
  return { ...module, route }
}

const loading = new Map<string, Promise<PageModule>>()

servePages<PageModule>({
  load(page) {
    const route = routeOf(page)
    if (!loading.has(route) && pages[route]) loading.set(route, load(route))
    return loading.get(route)
  },
  show({ default: page, design, route }) {
    scalePage(design)
    // Some parts of the app have colours of their own.
    document.documentElement.dataset.part = route.split('/')[0]
    const app = createApp(page)
    // Otherwise Vue would keep the failures of the built app to itself.
    app.config.errorHandler = reportError
    app.mount('#app')
    followHeading()
    startPageServices()
  },
})
