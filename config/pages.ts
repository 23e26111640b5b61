import { existsSync, readdirSync } from 'node:fs'
import { join, relative, resolve } from 'node:path'
import type { Plugin } from 'vite'

const root = resolve(import.meta.dirname, '..')

/** The files of all pages, relative to the project. */
function pageFiles(): string[] {
  const folders = readdirSync(join(root, 'src')).map((folder) => `src/${folder}/pages`)
  return folders
    .filter((folder) => existsSync(join(root, folder)))
    .flatMap((folder) => readdirSync(join(root, folder), { recursive: true }).map((file) => `${folder}/${file}`))
    .filter((file) => file.endsWith('.vue'))
}

/** Pages by their route, which is their place in `src/<folder>/pages`. Two at one place can't both be opened. */
export function byRoute(files: string[]): Map<string, string> {
  const pages = new Map<string, string>()
  for (const file of files) {
    const route = file.replace(/^.*\/pages\//, '').replace('.vue', '')
    const other = pages.get(route)
    if (other) throw new Error(`Two pages have the route ${route}: ${other} and ${file}`)
    pages.set(route, file)
  }
  return pages
}

/** Neither builds the app nor develops it while two pages have one route. */
export const pages = (): Plugin => ({
  name: 'pages',
  buildStart: () => void byRoute(pageFiles()),
  configureServer({ watcher, ws, config }) {
    watcher.on('add', (path) => {
      if (!relative(root, path).match(/^src\/\w+\/pages\//)) return
      try {
        byRoute(pageFiles())
      } catch (failure) {
        const { message, stack = '' } = failure as Error
        config.logger.error(message)
        ws.send({ type: 'error', err: { message, stack } })
      }
    })
  },
})
