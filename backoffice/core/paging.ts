import { ok, refuse, type ServerReply } from '../endpoints.ts'

const mostPerPage = 50

const end = '没有更多了'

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
  return items.length || number === 1 ? ok(items.map(record)) : refuse(end)
}

/**
 * The same for a list that changes while somebody reads it. Its next page begins after the last record that they have, which
 * the call names as `list_id`; these ids fall from the beginning of the list to its end.
 */
export function pageAfter<T extends { list_id: number }, R>(
  list: readonly T[],
  fields: Record<string, string>,
  length: number,
  record: (item: T) => R,
): ServerReply<R[] | string> {
  if (!fields.list_id) return page(list, fields, length, record)
  const left = list.filter(({ list_id }) => list_id < Number(fields.list_id))
  return left.length ? page(left, { ...fields, page: '1' }, length, record) : refuse(end)
}

/** A page for screens that look for the list one level further down, in a field of the reply's `data`. */
export const within = (reply: ServerReply, place = 'data') => (reply.code === 1 ? ok({ [place]: reply.data }) : reply)

export const pageWithin = <T, R>(
  list: readonly T[],
  fields: Record<string, string>,
  length: number,
  record: (item: T) => R,
  place?: string,
) => within(page(list, fields, length, record), place)
