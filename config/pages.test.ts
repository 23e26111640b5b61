/*
 * Checks the pages against the sources of the app and the back office. One test gives `byRoute`
 * two files with the same route. The other collects the page files, gathers the quoted words of
 * all sources and looks among them for each route; the pages it can't find must be those in
 * `kept`.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { expect, it } from 'vitest'
import { byRoute } from './pages.ts'

it('refuses two pages of one route', () => {
  const files = ['goods', 'mall'].map((folder) => `src/${folder}/pages/goods/search.vue`)
  expect(() => byRoute(files)).toThrow(`Two pages have the route goods/search: ${files.join(' and ')}`)
})

/** Older pages that only the stored records of operators open. */
const kept = [
  ...['activity/special', 'index/alert', 'o2o-mall/goods-share', 'robot/robot-circle-monit-win'],
  ...['robot/robot-intell-circle', 'robot/robot-shield-group', 'user/collect-edit', 'user/select-date'],
]

/** All words in a file that may be routes or parts of them, without those in `paramOf(…)`. */
function wordsIn(text: string): Set<string> {
  // The closing quote is only looked at, so it can also open the next match. A `$` ends a word
  // too: `goods/${name}` in backticks gives `goods/`.
  const words = text.replace(/paramOf\([^)]*\)/g, '').matchAll(/['"`}]([\w/-]+)(?=['"`$])/g)
  return new Set([...words].map(([, word]) => word))
}

it('has a way to every page, from another one or from a design', () => {
  const sources = ['src', 'backoffice'].flatMap((folder) =>
    readdirSync(folder, { recursive: true, encoding: 'utf8' })
      .filter((file) => /\.(vue|ts)$/.test(file) && !/(\.test|contract)\.ts$/.test(file))
      .map((file) => `${folder}/${file}`),
  )
  const pages = byRoute(sources.filter((file) => /\/pages\/.*\.vue$/.test(file)))
  const words = wordsIn(sources.map((file) => readFileSync(file, 'utf8')).join('\n'))
  // A route such as `goods/search` may stand whole, as `/search` after an inserted folder, or as
  // `goods/` and `search` apart.
  const isReached = (route: string) => {
    const [folder, name] = route.split('/')
    return words.has(route) || words.has(`/${name}`) || (words.has(`${folder}/`) && words.has(name))
  }
  // The lists must be equal, so an entry of `kept` that gets a way to it fails as well. `kept` has
  // to stay sorted.
  expect([...pages.keys()].filter((route) => !isReached(route)).sort()).toEqual(kept)
})
