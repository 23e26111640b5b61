import type { Row } from './database.ts'

/** A record as it lies on disk. */
interface Kept {
  id: number
  key: number | string
  record: unknown
  /** Nothing once the record is settled: it can't have changed. */
  text?: string
}

interface List {
  rows: Kept[]
  /** The same records side by side: so they are compared without a look into the rows. */
  records: unknown[]
  /** Where those stand that aren't settled. */
  open: number[]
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

type Change = Omit<Row, 'slice'>

/**
 * Finds for each record of a list the row that it had, and its key. Keys only rise along a list: what still stands in its
 * order keeps its own, and what is new takes that of what has gone.
 */
function linedUp(records: unknown[], rows: Kept[], first: number) {
  const known = new Map(rows.map((row) => [row.record, row]))
  const staying = new Set(records)
  const left = new Map(rows.filter(({ record }) => !staying.has(record)).map((row) => [row.key, row]))
  let next = first
  const placed = records.map((record): [key: number, record: unknown, before?: Kept] => {
    const before = known.get(record) ?? left.get(next)
    if (before) known.delete(before.record)
    const key = Math.max(next, Number(before?.key ?? 0))
    left.delete(next)
    next = key + 1
    return [key, record, before]
  })
  return { placed, gone: [...known.values()] }
}

/** The records of a slice as they are on disk. */
export class Records {
  readonly #lists = new Map<string, List>()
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
      else this.#listed(list).rows.push({ id, key, record, text })
    }
    for (const list of this.#lists.values()) {
      list.rows.sort((one, other) => Number(one.key) - Number(other.key))
      list.records = list.rows.map(({ record }) => record)
      list.open = [...list.rows.keys()]
    }
  }

  #listed(name: string): List {
    if (!this.#lists.has(name)) this.#lists.set(name, { rows: [], records: [], open: [] })
    return this.#lists.get(name)!
  }

  /** The slice that they make; nothing when there are none. */
  get slice(): unknown {
    const rest = this.#named.get('')?.record
    const all = this.#lists.get('')?.records
    if (all || Array.isArray(rest)) return [...(all ?? (rest as unknown[]))]
    if (!this.#named.size && !this.#lists.size) return
    return {
      ...(rest as object),
      ...Object.fromEntries([...this.#named].filter(([name]) => name).map(([name, { record }]) => [name, record])),
      ...Object.fromEntries([...this.#lists].map(([name, list]) => [name, [...list.records]])),
    }
  }

  /** What has to be written, and which rows have to go, so that the slice lies on disk as it is now. */
  changes(slice: object, newId: () => number): { rows: Change[]; gone: number[] } {
    const rows: Change[] = []
    const gone = this.#gone.splice(0)

    const keep = (list: string, key: Kept['key'], record: unknown, before?: Kept): Kept => {
      const text = JSON.stringify(record) ?? 'null'
      const id = before?.id ?? newId()
      if (before?.text !== text || before.key !== key) rows.push({ id, list, key, text })
      return { id, key, record, text: Object.isFrozen(record) ? undefined : text }
    }

    const { lists, records: parts } = partsOf(slice)
    const named = new Map(parts.map(([name, record]) => [name, keep('', name, record, this.#named.get(name))]))
    for (const [name, { id }] of this.#named) if (!named.has(name)) gone.push(id)
    this.#named = named

    const names = new Set(lists.map(([name]) => name))
    for (const name of this.#lists.keys()) if (!names.has(name)) lists.push([name, []])
    for (const [name, list] of lists) {
      const kept = this.#listed(name)
      let same = 0
      const { records } = kept
      while (same < records.length && records[same] === list[same]) same++
      const places = kept.open.filter((place) => place < same)
      for (const place of places) kept.rows[place] = keep(name, kept.rows[place].key, list[place], kept.rows[place])

      const next = same && Number(kept.rows[same - 1].key) + 1
      const rest = linedUp(list.slice(same), kept.rows.splice(same), next)
      for (const [key, record, row] of rest.placed) places.push(kept.rows.push(keep(name, key, record, row)) - 1)
      for (const { id } of rest.gone) gone.push(id)
      kept.open = places.filter((place) => kept.rows[place].text !== undefined)
      if (rest.placed.length || rest.gone.length) kept.records = [...list]
    }
    return { rows, gone }
  }
}
