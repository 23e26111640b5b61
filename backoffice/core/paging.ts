import { ok, refuse, type ServerReply } from '../endpoints.ts'

const mostPerPage = 50

const whole = (field: string | undefined, otherwise: number) => Math.max(Math.floor(Number(field)) || otherwise, 1)

/**
 * Answers the page of a list that a call asks for. An empty list has an empty first page; every page past the end is
 * refused, because that, and not a short page, ends most lists of the app.
 */
export function page<T, R>(
  list: readonly T[],
  fields: Record<string, string>,
  length: number,
  record: (item: T) => R,
): ServerReply<R[] | string> {
  const number = whole(fields.page, 1)
  const size = Math.min(whole(fields.pageSize, length), mostPerPage)
  const items = list.slice((number - 1) * size, number * size)
  return items.length || number === 1 ? ok(items.map(record)) : refuse('没有更多了')
}

/** The same for screens that look for the list one level further down, in a field of the reply's `data`. */
export function pageWithin<T, R>(
  list: readonly T[],
  fields: Record<string, string>,
  length: number,
  record: (item: T) => R,
  place = 'data',
) {
  const reply = page(list, fields, length, record)
  return reply.code === 1 ? ok({ [place]: reply.data }) : reply
}

/**
 * What is left of a list that changes while somebody reads it, and the fields that ask for its next page: that begins after
 * the last record that they have, which the call names as `list_id`. The ids of a list fall from its beginning to its end.
 */
export function unread<T>(
  list: readonly T[],
  fields: Record<string, string>,
  idOf: (item: T) => number,
): [left: readonly T[], fields: Record<string, string>] {
  if (!fields.list_id) return [list, fields]
  const left = list.filter((item) => idOf(item) < Number(fields.list_id))
  return [left, { ...fields, page: left.length ? '1' : '2' }]
}
