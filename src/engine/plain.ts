/**
 * Copies plain data, so that phone and pages never share an object. The copy belongs to the document that calls this.
 */
export function plainCopy<T>(value: T): T {
  return value === undefined ? value : JSON.parse(JSON.stringify(value) ?? 'null')
}

/** `undefined` if the text isn't JSON. */
export function parseJson<T>(text: string | null | undefined): T | undefined {
  try {
    return JSON.parse(text ?? '')
  } catch {
    return undefined
  }
}

/** Compares plain data. The order of fields doesn't matter, and a missing field equals `undefined`. */
export function isSame(one: unknown, other: unknown): boolean {
  const isRecord = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && value !== null
  if (!isRecord(one) || !isRecord(other)) return one === other
  const names = new Set([...Object.keys(one), ...Object.keys(other)])
  return Array.isArray(one) === Array.isArray(other) && [...names].every((name) => isSame(one[name], other[name]))
}
