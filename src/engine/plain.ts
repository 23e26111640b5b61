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
