import type { Row } from './database.ts'

/** A record as it lies on disk. */
interface Kept {
  id: number
  key: number | string
  record: unknown
  /** Nothing once the record is settled: it can't have changed. */
  text?: string
}

type Named = [name: string, value: unknown]

const isRecord = (value: unknown) => typeof value === 'object' && value !== null && !Array.isArray(value)

const isListOfRecords = (value: unknown): value is unknown[] => Array.isArray(value) && isRecord(value[0])

/**
 * Takes a slice apart: its lists of records, the records that have a name in it, and under no name all the rest in one. A
 * slice that is itself a list has no name either.
 */
function partsOf(slice: object): { lists: [name: string, list: unknown[]][]; records: Named[] } {
  if (isListOfRecords(slice)) return { lists: [['', slice]], records: [['', []]] }
  if (Array.isArray(slice)) return { lists: [], records: [['', slice]] }
  const lists: [string, unknown[]][] = []
  const records: Named[] = []
  const rest: Named[] = []
  for (const [name, value] of Object.entries(slice))
    if (name && isListOfRecords(value)) {
      lists.push([name, value])
      rest.push([name, []])
    } else if (name && isRecord(value)) records.push([name, value])
    else rest.push([name, value])
  return { lists, records: [['', Object.fromEntries(rest)], ...records] }
}

/** Nothing when it can't be read. */
function parse({ text, isBroken }: Row): unknown {
  if (isBroken) return
  try {
    return JSON.parse(text)
  } catch {
    return
  }
}

/** The records of a slice as they are on disk. */
export class Records {
  readonly #lists = new Map<string, Kept[]>()
  #named = new Map<string, Kept>()
  /** Rows that have to go. */
  #gone: number[] = []
  /** The texts that can't be read. Their rows go with the next change. */
  readonly unreadable: string[] = []

  constructor(rows: Row[] = []) {
    for (const row of rows) {
      const { id, list, key, text } = row
      const record = parse(row)
      if (record === undefined) {
        this.unreadable.push(text)
        this.#gone.push(id)
      } else if (typeof key === 'string') this.#named.set(key, { id, key, record, text })
      else this.#listed(list).push({ id, key, record, text })
    }
    for (const list of this.#lists.values()) list.sort((one, other) => Number(one.key) - Number(other.key))
  }

  #listed(name: string): Kept[] {
    if (!this.#lists.has(name)) this.#lists.set(name, [])
    return this.#lists.get(name)!
  }

  /** The slice that they make; nothing when there are none. */
  get slice(): unknown {
    const rest = this.#named.get('')?.record
    const all = this.#lists.get('')?.map(({ record }) => record)
    if (all || Array.isArray(rest)) return all ?? rest
    if (!this.#named.size && !this.#lists.size) return
    return {
      ...(rest as object),
      ...Object.fromEntries([...this.#named].filter(([name]) => name).map(([name, { record }]) => [name, record])),
      ...Object.fromEntries([...this.#lists].map(([name, list]) => [name, list.map(({ record }) => record)])),
    }
  }

  /** What has to be written, and which rows have to go, so that the slice lies on disk as it is now. */
  changes(slice: object, newId: () => number): { rows: Omit<Row, 'slice' | 'version'>[]; gone: number[] } {
    const rows: Omit<Row, 'slice' | 'version'>[] = []
    const gone = this.#gone.splice(0)

    const keep = (list: string, key: Kept['key'], record: unknown, before?: Kept): Kept => {
      if (before && before.record === record && before.key === key && before.text === undefined) return before
      const text = JSON.stringify(record) ?? 'null'
      const id = before?.id ?? newId()
      if (before?.text !== text || before.key !== key) rows.push({ id, list, key, text })
      return { id, key, record, text: Object.isFrozen(record) ? undefined : text }
    }

    const { lists, records } = partsOf(slice)
    const named = new Map(records.map(([name, record]) => [name, keep('', name, record, this.#named.get(name))]))
    for (const [name, { id }] of this.#named) if (!named.has(name)) gone.push(id)
    this.#named = named

    const names = new Set(lists.map(([name]) => name))
    for (const name of this.#lists.keys()) if (!names.has(name)) lists.push([name, []])
    for (const [name, list] of lists) {
      const kept = this.#listed(name)
      let same = 0
      for (; same < kept.length && kept[same].record === list[same]; same++)
        kept[same] = keep(name, kept[same].key, list[same], kept[same])
      // Keys only rise along a list. What still stands in its order keeps its own; what is new takes that of what has gone.
      const others = new Map(kept.splice(same).map((one) => [one.record, one]))
      const rest = list.slice(same)
      const staying = new Set(rest)
      const left = new Map([...others.values()].filter((one) => !staying.has(one.record)).map((one) => [one.key, one]))
      for (const record of rest) {
        const next = Number(kept.at(-1)?.key ?? -1) + 1
        const before = others.get(record) ?? left.get(next)
        if (before) others.delete(before.record)
        left.delete(next)
        kept.push(keep(name, Math.max(next, Number(before?.key ?? 0)), record, before))
      }
      for (const { id } of others.values()) gone.push(id)
    }
    return { rows, gone }
  }
}
