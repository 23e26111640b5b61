type Values = Record<string, unknown>

const kind = (value: unknown) =>
  Array.isArray(value) ? 'list' : typeof value === 'object' && value !== null ? 'record' : 'plain'

/** A list has to stay a list, and a record a record. Other values may have changed their type. */
const hasKindOf = (value: unknown, first: unknown) => kind(first) === 'plain' || kind(value) === kind(first)

/** In a table the names are ids, which begin with a digit. All other names are parts of the slice. */
const isPart = (name: string) => !/^\d/.test(name)

/**
 * Compares a stored slice with `first`, the content of the slice on its first day. Returns the slice without values of a
 * wrong kind, and with the parts that are new in this release. `valid` is `undefined` if the slice itself is of a wrong
 * kind.
 */
export function validate<T extends object>(stored: unknown, first: T): { valid?: T; rejected: unknown[] } {
  if (kind(stored) !== kind(first)) return { rejected: [stored] }
  const rejected: unknown[] = []

  /** A `null` in a list is damage: it is removed. */
  const validEntries = (list: unknown[], [example]: unknown[]) =>
    list.filter((entry) => (entry !== null && hasKindOf(entry, example)) || !rejected.push(entry))
  if (Array.isArray(stored)) return { valid: validEntries(stored, first as unknown[]) as T, rejected }

  const valid = { ...(stored as Values) }
  for (const [name, begin] of Object.entries(first as Values)) {
    const value = valid[name]
    if (value === undefined) {
      if (isPart(name)) valid[name] = begin
    } else if (!hasKindOf(value, begin)) {
      rejected.push({ [name]: value })
      valid[name] = begin
    } else if (Array.isArray(value) && Array.isArray(begin)) valid[name] = validEntries(value, begin)
  }
  return { valid: valid as T, rejected }
}
