import type { Call } from '../endpoints.ts'
import { slice } from '../office.ts'
import { findGoods } from './catalogue.ts'
import { footprintsOf } from './footprints.ts'
import { platforms, type Letter } from './platforms.ts'

const recentVisits = 20

const known = slice('tastes', () => ({}) as Record<number, number[]>)

/**
 * The categories in which a user has looked at goods lately. They are worked out for the first page of a list and kept for
 * the others, so that these neither repeat goods nor leave any out.
 */
export function tastesOf({ office, user, fields }: Call): number[] {
  if (!user) return []
  if (Number(fields.page || 1) > 1) return known(office)[user.uid] ?? []
  const visited = footprintsOf(office, user)
    .slice(0, recentVisits)
    .flatMap(({ type, goodsId }) => findGoods(platforms[type as Letter]?.type, goodsId)?.category.id ?? [])
  return (known(office)[user.uid] = [...new Set(visited)])
}
