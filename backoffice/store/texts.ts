/** What had been settled in a list when it was last written, and how it reads. */
interface Settled {
  entries: unknown[]
  text: string
}

const settled = new WeakMap<unknown[], Settled>()

/** Frozen entries at the beginning of a list can't have changed, so they are put into words only once. */
function settledIn(list: unknown[]): Settled {
  let known = settled.get(list)
  if (!known?.entries.every((entry, place) => entry === list[place]))
    settled.set(list, (known = { entries: [], text: '' }))
  const { entries } = known
  while (entries.length < list.length && Object.isFrozen(list[entries.length])) {
    const entry = list[entries.length]
    known.text += `${entries.length ? ',' : ''}${JSON.stringify(entry)}`
    entries.push(entry)
  }
  return known
}

/** Under a list's name with this mark lie its settled entries: they may grow for years without making anybody wait. */
const mark = ' settled'

function listTexts(name: string, list: unknown[]): [string, string][] {
  const { entries, text } = settledIn(list)
  return [
    [name, JSON.stringify(list.slice(entries.length))],
    [name + mark, text],
  ]
}

/** A slice as JSON texts by name: one or two for each list in it, and one without a name for all the rest. */
export function textsOf(slice: object): Map<string, string> {
  if (Array.isArray(slice)) return new Map([['', JSON.stringify(slice)]])
  const lists = Object.entries(slice).filter((part): part is [string, unknown[]] => !!part[0] && Array.isArray(part[1]))
  const rest = { ...slice, ...Object.fromEntries(lists.map(([name]) => [name, undefined])) }
  return new Map([['', JSON.stringify(rest)], ...lists.flatMap(([name, list]) => listTexts(name, list))])
}

/** Nothing when it can't be read. */
export function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return
  }
}

/** Puts a slice together again. Texts that can't be right are left in it, as a list under no name. */
export function sliceOf(texts: Map<string, string>): unknown {
  const whole = texts.size === 1 ? parse([...texts.values()][0]) : undefined
  if (whole !== undefined) return whole

  const lists: Record<string, unknown[]> = {}
  const wrong: string[] = []
  let rest: unknown
  for (const [name, text] of texts) {
    const isSettled = name.endsWith(mark)
    const value = parse(isSettled ? `[${text}]` : text)
    if (!name && value && typeof value === 'object') rest = value
    else if (!name || !Array.isArray(value)) wrong.push(text)
    else {
      const list = isSettled ? name.slice(0, -mark.length) : name
      const others = lists[list] ?? []
      lists[list] = isSettled ? [...value, ...others] : [...others, ...value]
    }
  }
  return { ...(rest as object), ...lists, ...(wrong.length && { '': wrong }) }
}
