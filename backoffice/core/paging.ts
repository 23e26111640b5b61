import { ok, refuse, type ServerReply } from '../endpoints.ts'

const mostPerPage = 50

const end = '没有更多了'

const whole = (field: string | undefined, otherwise: number) => Math.max(Math.floor(Number(field)) || otherwise, 1)

/**
 * Answers with one page of a list, as the fields `page` and `pageSize` ask. Pages after the end are refused: most lists of
 * the app load more until then. The first page of an empty list is empty.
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
 * Like `page`, for lists that change while the user scrolls. The field `list_id` has the last record that the phone has, and
 * the page begins after it. The ids must fall along the list.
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

/** Moves the list of a reply from `data` into a field of `data`, where some screens look for it. */
export const within = (reply: ServerReply, field = 'data') => (reply.code === 1 ? ok({ [field]: reply.data }) : reply)

export const pageWithin = <T, R>(
  list: readonly T[],
  fields: Record<string, string>,
  length: number,
  record: (item: T) => R,
  field?: string,
) => within(page(list, fields, length, record), field)
