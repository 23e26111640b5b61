/*
 * Records and lists come in a form as fields of their own: `orderData[0][good_id]=12`, `listAttr[0]=白色`. These put
 * them together again.
 */

/** A record: the fields below a name, by their names. Records within it are left out. */
export function recordIn(fields: Record<string, string>, name: string): Record<string, string> {
  const below = Object.entries(fields).flatMap(([path, value]) => {
    const rest = path.startsWith(`${name}[`) ? path.slice(name.length + 1, -1) : '['
    return rest.includes('[') ? [] : [[rest, value]]
  })
  return Object.fromEntries(below)
}

/** More than anybody orders at once. */
const mostEntries = 200

/** The names below a name, in the order in which they came. */
const namesIn = (fields: Record<string, string>, name: string) => [
  ...new Set(
    Object.keys(fields).flatMap((path) =>
      path.startsWith(`${name}[`) ? path.slice(name.length + 1).split(']')[0] : [],
    ),
  ),
]

/** A list of records, or a record whose values are records. */
export const recordsIn = (fields: Record<string, string>, name: string) =>
  namesIn(fields, name)
    .slice(0, mostEntries)
    .map((key) => recordIn(fields, `${name}[${key}]`))

/** A list of texts. */
export const textsIn = (fields: Record<string, string>, name: string) => Object.values(recordIn(fields, name))

/** The ids of a text in which each is followed by a comma. */
export const idsIn = (text = '') => text.split(',').filter(Boolean)

/** What a JSON text holds; nothing when it is none. */
function parsed(text = ''): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

const isText = (value: unknown) => typeof value === 'string' || typeof value === 'number'

/** What a JSON text holds when it is a list of texts, be it that some are written as numbers; nothing otherwise. */
export function listIn(text = ''): string[] {
  const list = parsed(text)
  return Array.isArray(list) ? list.filter(isText).map(String) : []
}

function textsOf(record: unknown): Record<string, string> {
  const facts = record && typeof record === 'object' ? Object.entries(record).filter(([, value]) => isText(value)) : []
  return Object.fromEntries(facts.map(([name, value]) => [name, String(value)]))
}

/** The texts of a record that comes as a JSON text. */
export const factsIn = (text = '') => textsOf(parsed(text))

/** The same for a list of records. */
export function factListIn(text = ''): Record<string, string>[] {
  const list = parsed(text)
  return Array.isArray(list) ? list.map(textsOf) : []
}
