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

/** The files of the pages by route, which is their path below `src/<folder>/pages`. Fails if two have the same route. */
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

/** The style files of a script. Those of its imports come first. */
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
 * Finds the pages and makes a chunk for each. Their table is written into the phone's document, so that the documents of the
 * pages stay small. Fails if two pages have the same route.
 */
export function pages(): Plugin<{ folders: string[] }> {
  /** Folders of pages that other plugins have added. */
  const folders: string[] = []
  const find = () => byRoute([...foldersOfPages(), ...folders].flatMap(pagesIn))

  /** The script and the styles of each page, without the styles that all pages share. */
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
