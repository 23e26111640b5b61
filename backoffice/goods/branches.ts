import { tradeGroups } from './tables/trades.ts'
import { categories } from './tables/index.ts'

/** A category and its subcategories, of goods or of local shops. */
export interface Branch {
  id: number
  name: string
  icon: string
  child: Branch[]
}

export const categoryTree: Branch[] = categories.map(({ id, name, children }) => ({
  id,
  name,
  icon: children[0].kinds[0].icons[0],
  child: children.map((subcategory) => ({
    id: subcategory.id,
    name: subcategory.name,
    icon: subcategory.kinds[0].icons[0],
    child: subcategory.kinds.map((kind) => ({ id: kind.id, name: kind.name, icon: kind.icons[0], child: [] })),
  })),
}))

export const localTree: Branch[] = tradeGroups.map(({ id, name, trades }) => ({
  id,
  name,
  icon: trades[0].offers[0].icon,
  child: trades.map((trade) => ({ id: trade.id, name: trade.name, icon: trade.offers[0].icon, child: [] })),
}))

/** The categories from the top one down to the one with this id. The list is empty if there is none. */
export function wayTo(tree: Branch[], id: number): Branch[] {
  for (const branch of tree) {
    if (branch.id === id) return [branch]
    const below = wayTo(branch.child, id)
    if (below.length) return [branch, ...below]
  }
  return []
}
