import { endpoints, ok, type Call } from '../endpoints.ts'
import { fromAbove } from '../from-above.ts'
import { slice, type Office } from '../office.ts'
import { catalogue } from './catalogue.ts'
import { dice } from '../core/random.ts'
import { categories, type Kind } from './tables/index.ts'

const kinds = categories.flatMap(({ children }) => children.flatMap((child) => child.kinds))

const sold = new Map<Kind, number>()
for (const { kind, volume } of catalogue) sold.set(kind, (sold.get(kind) ?? 0) + volume)

const names = [...new Set([...kinds].sort((one, other) => sold.get(other)! - sold.get(one)!).map(({ name }) => name))]

const searches = slice('searches', () => ({}) as Record<string, number>)

/** Counts the kinds of goods for which people search. Nothing else that they type is kept. */
export function noteSearch(office: Office, words = '') {
  for (const name of names) if (words.includes(name)) searches(office)[name] = (searches(office)[name] ?? 0) + 1
}

const hotWords = 12

/** Some of the kinds that are searched and sold most, others for each call. */
function hotGoods(office: Office) {
  const hottest = [...names].sort((one, other) => (searches(office)[other] ?? 0) - (searches(office)[one] ?? 0))
  return dice(`hot words ${office.now()}`).some(hottest.slice(0, 3 * hotWords), hotWords)
}

/** Hot words for the mall and for local shops; `undefined` for searches among the platforms' goods. */
export const [hotInShops, knowsShops] = fromAbove((_call: Call): string[] | undefined => undefined)

export const words = endpoints({
  'common/getHotTags': (call) =>
    ok([...new Set(hotInShops(call) ?? hotGoods(call.office))].slice(0, hotWords).map((name) => ({ name }))),
})

const mostSuggestions = 10

/** The searches that contain what the user has typed so far. Those that begin with it come first. */
export function suggestionsFrom(searches: string[], typed: string): string[] {
  const text = typed.trim()
  if (!text) return []
  const fitting = [...new Set(searches)].filter((words) => words.includes(text))
  return fitting.sort((one, other) => one.indexOf(text) - other.indexOf(text)).slice(0, mostSuggestions)
}

export function suggestions(typed: string): string[] {
  const all = kinds.flatMap(({ name, boasts, uses }) => [
    name,
    ...uses.map((use) => use + name),
    ...boasts.map((boast) => boast + name),
  ])
  return suggestionsFrom(all, typed)
}
