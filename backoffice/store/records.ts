import type { Row } from './database.ts'

/** A record as it is on disk. */
interface StoredRecord {
  id: number
  key: number | string
  record: unknown
  /** The JSON on disk; `undefined` for frozen records, which can't change. */
  text?: string
}

interface List {
  rows: StoredRecord[]
  /** The record of each row, to compare it quickly with the list in memory. */
  records: unknown[]
  /** The positions of the records that aren't frozen. */
  changeable: number[]
}

type Named = [name: string, value: unknown]

const isRecord = (value: unknown) => typeof value === 'object' && value !== null && !Array.isArray(value)

const isListOfRecords = (value: unknown): value is unknown[] => Array.isArray(value) && isRecord(value[0])

/**
 * Divides a slice into lists of records, whose entries get a row each, and single records. All other values share one record
 * with the name ''. A slice that is a list itself has the name '', too.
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

/** The record in a row; `undefined` if it is damaged. */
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
 * Finds the row and the key for each record of a list. Keys rise along the list. Records that keep their order keep their
 * rows, and new ones take the rows of removed ones.
 */
function assignRows(records: unknown[], rows: StoredRecord[], first: number) {
  const known = new Map(rows.map((row) => [row.record, row]))
  const staying = new Set(records)
  const left = new Map(rows.filter(({ record }) => !staying.has(record)).map((row) => [row.key, row]))
  let next = first
  const placed = records.map((record): [key: number, record: unknown, before?: StoredRecord] => {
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
  #named = new Map<string, StoredRecord>()
  /** The ids of damaged rows, to be removed with the next change. */
  #gone: number[] = []
  /** The texts of damaged rows. */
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
      list.changeable = [...list.rows.keys()]
    }
  }

  #listed(name: string): List {
    if (!this.#lists.has(name)) this.#lists.set(name, { rows: [], records: [], changeable: [] })
    return this.#lists.get(name)!
  }

  /** The slice that consists of these records; `undefined` if there are none. */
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

  /** Compares a slice with the disk. Returns the rows to write and the ids of those to remove. */
  changes(slice: object, newId: () => number): { rows: Change[]; gone: number[] } {
    const rows: Change[] = []
    const gone = this.#gone.splice(0)

    const store = (list: string, key: StoredRecord['key'], record: unknown, before?: StoredRecord): StoredRecord => {
      const text = JSON.stringify(record) ?? 'null'
      const id = before?.id ?? newId()
      if (before?.text !== text || before.key !== key) rows.push({ id, list, key, text })
      return { id, key, record, text: Object.isFrozen(record) ? undefined : text }
    }

    const { lists, records: parts } = partsOf(slice)
    const named = new Map(parts.map(([name, record]) => [name, store('', name, record, this.#named.get(name))]))
    for (const [name, { id }] of this.#named) if (!named.has(name)) gone.push(id)
    this.#named = named

    const names = new Set(lists.map(([name]) => name))
    for (const name of this.#lists.keys()) if (!names.has(name)) lists.push([name, []])
    for (const [name, list] of lists) {
      const stored = this.#listed(name)
      const { rows: known, records } = stored
      // Most lists only grow, so their beginning is the same as before.
      let same = 0
      while (same < records.length && records[same] === list[same]) same++
      const places = stored.changeable.filter((place) => place < same)
      for (const place of places) known[place] = store(name, known[place].key, list[place], known[place])

      const next = same && Number(known[same - 1].key) + 1
      const rest = assignRows(list.slice(same), known.splice(same), next)
      for (const [key, record, row] of rest.placed) places.push(known.push(store(name, key, record, row)) - 1)
      for (const { id } of rest.gone) gone.push(id)
      stored.changeable = places.filter((place) => known[place].text !== undefined)
      if (rest.placed.length || rest.gone.length) stored.records = [...list]
    }
    return { rows, gone }
  }
}
