import type { ServerReply } from '../endpoints.ts'
import { factListIn } from '../fields.ts'
import { page } from '../core/paging.ts'
import type { Person } from './wechat.ts'

/** A page of what the robot finds in a WeChat account; some look for a name. */
export function found<T extends Person>(
  all: T[],
  fields: Record<string, string>,
  record: (one: T) => object,
): ServerReply {
  const words = (fields.search ?? '').trim().toLowerCase()
  const list = all.filter(({ name }) => name.toLowerCase().includes(words))
  return page(list, fields, 15, (one) => ({ ...record(one), total: list.length }))
}

/** The ids of those whose records a call sends, as far as the account has them. */
export function known(all: Person[], records?: string): string[] {
  const ids = factListIn(records).map(({ id }) => id)
  return all.map(({ id }) => id).filter((id) => ids.includes(id))
}
