/** A copy that belongs to the document that makes it: nothing is shared in memory between phone and pages. */
export function plainCopy<T>(value: T): T {
  return value === undefined ? value : JSON.parse(JSON.stringify(value) ?? 'null')
}

/** What a JSON text says, or nothing when it isn't one. */
export function parseJson<T>(text: string | null | undefined): T | undefined {
  try {
    return JSON.parse(text ?? '')
  } catch {
    return undefined
  }
}

/** Whether two records say the same. What has no value says nothing, and neither does the order of fields. */
export function isSame(one: unknown, other: unknown): boolean {
  const isRecord = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && value !== null
  if (!isRecord(one) || !isRecord(other)) return one === other
  const names = new Set([...Object.keys(one), ...Object.keys(other)])
  return Array.isArray(one) === Array.isArray(other) && [...names].every((name) => isSame(one[name], other[name]))
}
