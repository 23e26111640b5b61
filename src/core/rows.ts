import type { Plain } from '@/engine/page'
import { pelDoisNullVux } from './format'
import type { ServerReply } from './request'

/**
 * Identifies a record when its other fields change; `undefined` for records without an id. Two kinds may use the same `id`.
 */
export function identityOf(row: unknown) {
  const { id, goods_id, create_time } = (row ?? {}) as Plain
  return id || goods_id ? JSON.stringify([id, goods_id, create_time]) : undefined
}

/** The index of a row in a list. After the list was loaded again, another object may stand for the same record. */
export function indexOfRow<T>(row: T, list: T[]) {
  const identity = identityOf(row)
  return list.findIndex((other) => other === row || (identity && identityOf(other) === identity))
}

/** Writes what has changed into the rows of the list. Returns the new rows, with the list's own objects for known records. */
export function updateRows<T>(list: T[], rows: T[]): T[] {
  const known = new Map(list.map((row) => [identityOf(row), row]))
  known.delete(undefined)
  return rows.map((row) => {
    const identity = identityOf(row)
    const shown = known.get(identity)
    known.delete(identity)
    return shown ? Object.assign(shown, row) : row
  })
}

/** Returns a function that tells whether a row is in the list. */
function knownIn<T>(list: T[]) {
  const known = new Set<unknown>(list.map((row) => identityOf(row) ?? row))
  return (row: T) => known.has(identityOf(row) ?? row)
}

/** The rows that follow those of the list. */
export const rowsAfter = <T>(list: T[], rows: T[]) => rows.slice(rows.findLastIndex(knownIn(list)) + 1)

/** The items at a path such as `list`; a reply without them counts as an empty page. */
function itemsAt<T>(data: unknown, path: string): T[] {
  const names = path ? path.split('.') : []
  const found = names.reduce<unknown>((at, name) => (at as Plain | null | undefined)?.[name], data)
  return Array.isArray(found) ? found : []
}

/**
 * Reads a page of a list. `before` has the rows of the earlier pages. Some servers send the same page for every number, or
 * repeat a row because another one has come before it.
 */
export function readPage<T>(reply: ServerReply, page: number, before: T[], list: { path: string; pageSize: number }) {
  const isGood = reply.code === 1
  const items = isGood ? itemsAt<T>(reply.data, list.path) : []
  const isKnown = knownIn(before)
  const rows = items.filter((row) => !isKnown(row))
  // An empty page ends the list only if it is the first one.
  const hasmore = items.length ? items.length >= list.pageSize && rows.length > 0 : isGood && page > 1
  // Some servers number the pages themselves.
  const { page: number } = (reply.data ?? {}) as { page?: unknown }
  return {
    /** The rows that are new in the list. */
    rows,
    /** The number of the next page, or 0 if this is the last one. */
    next: hasmore ? (Number(number) || page) + 1 : 0,
  }
}

/** Some platforms page by the last item instead of by numbers. */
export function afterLast(rows: unknown[]): Plain {
  const last = rows.at(-1) as { list_id?: unknown } | undefined
  return pelDoisNullVux(last?.list_id) ? {} : { list_id: last?.list_id }
}
