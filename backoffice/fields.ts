/* The app sends lists and records as several fields, such as `orderData[0][good_id]=12`, or as one JSON text. */

/** The record that the fields `name[…]` make. Nested records are left out. */
export function recordIn(fields: Record<string, string>, name: string): Record<string, string> {
  const below = Object.entries(fields).flatMap(([path, value]) => {
    const rest = path.startsWith(`${name}[`) ? path.slice(name.length + 1, -1) : '['
    return rest.includes('[') ? [] : [[rest, value]]
  })
  return Object.fromEntries(below)
}

/** No order has more lines. */
const mostEntries = 200

/** The keys in the first brackets after `name`, in the order of the fields. */
const namesIn = (fields: Record<string, string>, name: string) => [
  ...new Set(
    Object.keys(fields).flatMap((path) =>
      path.startsWith(`${name}[`) ? path.slice(name.length + 1).split(']')[0] : [],
    ),
  ),
]

/** The list of records that the fields `name[…][…]` make. */
export const recordsIn = (fields: Record<string, string>, name: string) =>
  namesIn(fields, name)
    .slice(0, mostEntries)
    .map((key) => recordIn(fields, `${name}[${key}]`))

/** The list of texts that the fields `name[…]` make. */
export const textsIn = (fields: Record<string, string>, name: string) => Object.values(recordIn(fields, name))

/** The ids in a text such as "12,15,". */
export const idsIn = (text = '') => text.split(',').filter(Boolean)

/** The value of a JSON text; `undefined` if the text is damaged. */
function parsed(text = ''): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

const isText = (value: unknown) => typeof value === 'string' || typeof value === 'number'

/** The texts of a JSON list. Numbers become texts; all else is left out. */
export function listIn(text = ''): string[] {
  const list = parsed(text)
  return Array.isArray(list) ? list.filter(isText).map(String) : []
}

function textsOf(record: unknown): Record<string, string> {
  const facts = record && typeof record === 'object' ? Object.entries(record).filter(([, value]) => isText(value)) : []
  return Object.fromEntries(facts.map(([name, value]) => [name, String(value)]))
}

/** The fields of a JSON record. Numbers become texts; nested records are left out. */
export const factsIn = (text = '') => textsOf(parsed(text))

/** The records of a JSON list, each like `factsIn`. */
export function factListIn(text = ''): Record<string, string>[] {
  const list = parsed(text)
  return Array.isArray(list) ? list.map(textsOf) : []
}
