import type { ServerReply } from '../endpoints.ts'
import { factListIn } from '../fields.ts'
import { page } from '../core/paging.ts'
import type { Person } from './wechat.ts'

/** A page of the groups, friends or members of a WeChat account. `search` looks for a name. */
export function found<T extends Person>(
  all: T[],
  fields: Record<string, string>,
  record: (one: T) => object,
): ServerReply {
  const words = (fields.search ?? '').trim().toLowerCase()
  const list = all.filter(({ name }) => name.toLowerCase().includes(words))
  return page(list, fields, 15, (one) => ({ ...record(one), total: list.length }))
}

/** The ids in the records that a call sends, without those that the account doesn't have. */
export function knownIds(all: Person[], records?: string): string[] {
  const ids = factListIn(records).map(({ id }) => id)
  return all.map(({ id }) => id).filter((id) => ids.includes(id))
}
