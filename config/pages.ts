import { existsSync, readdirSync } from 'node:fs'
import { join, relative, resolve } from 'node:path'
import { normalizePath, type Plugin, type Rolldown } from 'vite'

const root = resolve(import.meta.dirname, '..')

const foldersOfPages = () =>
  readdirSync(join(root, 'src'))
    .map((folder) => `src/${folder}/pages`)
    .filter((folder) => existsSync(join(root, folder)))

/** The pages in a folder, relative to the project. */
const pagesIn = (folder: string) =>
  readdirSync(join(root, folder), { recursive: true })
    .map((file) => normalizePath(`${folder}/${file}`))
    .filter((file) => file.endsWith('.vue'))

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

type Bundle = Rolldown.OutputBundle

/** The styles that a script needs, those of its imports first. */
function stylesOf(name: string, bundle: Bundle, seen = new Set<string>()): string[] {
  const chunk = bundle[name]
  if (seen.has(name) || chunk?.type !== 'chunk') return []
  seen.add(name)
  return [
    ...chunk.imports.flatMap((other) => stylesOf(other, bundle, seen)),
    ...(chunk.viteMetadata?.importedCss ?? []),
  ]
}

/**
 * Finds the pages, each a chunk of its own, and writes their table into the phone's document: a page's own document has
 * nothing that grows with their number. Neither builds the app nor develops it while two pages have one route.
 */
export function pages(): Plugin<{ folders: string[] }> {
  /** Other plugins may add folders of pages. */
  const folders: string[] = []
  const find = () => byRoute([...foldersOfPages(), ...folders].flatMap(pagesIn))

  /** The script of each page, and its styles beyond those of every page. */
  function table(bundle?: Bundle): Record<string, string[]> {
    const all = [...find()]
    if (!bundle) return Object.fromEntries(all.map(([route, file]) => [route, [`/${file}`]]))
    const chunks = Object.values(bundle).filter((file) => file.type === 'chunk')
    const byFile = new Map(chunks.map((chunk) => [chunk.facadeModuleId, chunk.fileName]))
    const common = stylesOf(chunks.find(({ name }) => name === 'page')!.fileName, bundle)
    return Object.fromEntries(
      all.map(([route, file]) => {
        const script = byFile.get(normalizePath(join(root, file)))!
        const styles = stylesOf(script, bundle).filter((style) => !common.includes(style))
        return [route, [script, ...new Set(styles)].map((path) => `/${path}`)]
      }),
    )
  }

  return {
    name: 'pages',
    api: { folders },
    buildStart() {
      const all = find()
      if (this.meta.watchMode || process.env.VITEST) return
      for (const [route, file] of all)
        this.emitFile({ type: 'chunk', id: join(root, file), name: route.split('/')[1], preserveSignature: 'strict' })
    },
    transformIndexHtml: {
      order: 'post',
      handler(_html, { path, bundle }) {
        if (path !== '/index.html') return
        return [{ tag: 'script', children: `pages = ${JSON.stringify(table(bundle))}`, injectTo: 'head-prepend' }]
      },
    },
    configureServer({ watcher, ws, config }) {
      watcher.on('add', (path) => {
        if (!normalizePath(relative(root, path)).match(/^src\/\w+\/pages\//)) return
        try {
          find()
          ws.send({ type: 'full-reload' })
        } catch (failure) {
          const { message, stack = '' } = failure as Error
          config.logger.error(message)
          ws.send({ type: 'error', err: { message, stack } })
        }
      })
    },
  }
}
