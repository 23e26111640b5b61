type Values = Record<string, unknown>

const kind = (value: unknown) =>
  Array.isArray(value) ? 'list' : typeof value === 'object' && value !== null ? 'record' : 'plain'

/** Lists stay lists and records records; whatever else began somewhere may have become anything. */
const fits = (value: unknown, first: unknown) => kind(first) === 'plain' || kind(value) === kind(first)

/** Ids name the entries of a table; words name the parts of a slice. */
const isPart = (name: string) => !/^\d/.test(name)

/**
 * Takes out of a kept slice what can't be right beside `first`, which the slice holds on its first day, and adds the
 * parts that have come up since. Gives what is left, if anything is, and what was taken out.
 */
export function sortOut<T extends object>(kept: unknown, first: T): { sound?: T; senseless: unknown[] } {
  if (kind(kept) !== kind(first)) return { senseless: [kept] }
  const senseless: unknown[] = []

  /** Nothing is an entry of a list only if something went wrong. */
  const sift = (list: unknown[], [example]: unknown[]) =>
    list.filter((entry) => (entry !== null && fits(entry, example)) || !senseless.push(entry))
  if (Array.isArray(kept)) return { sound: sift(kept, first as unknown[]) as T, senseless }

  const sound = { ...(kept as Values) }
  for (const [name, begin] of Object.entries(first as Values)) {
    const value = sound[name]
    if (value === undefined) {
      if (isPart(name)) sound[name] = begin
    } else if (!fits(value, begin)) {
      senseless.push({ [name]: value })
      sound[name] = begin
    } else if (Array.isArray(value) && Array.isArray(begin)) sound[name] = sift(value, begin)
  }
  return { sound: sound as T, senseless }
}
