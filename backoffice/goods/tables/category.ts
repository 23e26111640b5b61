import type { Letter } from '../platforms.ts'

/** One sort of goods, from which several goods of different brands, shops and platforms are made. */
export interface Kind {
  id: number
  name: string
  /** Illustrations that show it, the best first. */
  icons: string[]
  /** Yuan before the coupon, from and to. */
  price: [number, number]
  /** The advantages that sellers name. */
  boasts: string[]
  /** When, where or by whom it is used. */
  uses: string[]
  /** The choices that buyers have. */
  variants: string[]
}

export interface Subcategory {
  id: number
  name: string
  kinds: Kind[]
}

export interface Category {
  id: number
  name: string
  brands: string[]
  /** The endings of the names of small shops. The owner's name comes first. */
  shops: string[]
  /** The lowest and the highest commission of the platforms, in per cent of the price. */
  rate: [number, number]
  /** The two platforms that sell such goods besides Taobao, JD and PDD. */
  also: [Letter, Letter]
  /** The tags of comments, each with what buyers write under it. */
  praise: Record<string, string[]>
  children: Subcategory[]
}

interface Facts {
  brands: string
  shops: string
  rate: [number, number]
  also: [Letter, Letter]
  praise: Record<string, string[]>
}

const words = (cell: string) => cell.split(' ')

/** Reads a row of such a table: name, illustrations, prices, boasts, uses and variants. */
export function kind(id: number, row: string): Kind {
  const [name, icons, price, boasts, uses, variants] = row.split('|').map((cell) => cell.trim())
  const [from, to] = price.split('-').map(Number)
  return {
    id,
    name,
    icons: words(icons),
    price: [from, to],
    boasts: words(boasts),
    uses: words(uses),
    variants: words(variants),
  }
}

/**
 * Reads a category from a table: a line with nothing but a name begins a subcategory, every other line is a kind of
 * goods with its illustrations, prices, boasts, uses and variants.
 */
export function category(id: number, name: string, facts: Facts, table: string): Category {
  const children: Subcategory[] = []
  for (const line of table
    .trim()
    .split('\n')
    .map((text) => text.trim())) {
    const current = children.at(-1)
    if (current && line.includes('|')) current.kinds.push(kind(current.id * 100 + current.kinds.length + 1, line))
    else children.push({ id: id * 100 + children.length + 1, name: line, kinds: [] })
  }
  return { id, name, ...facts, brands: words(facts.brands), shops: words(facts.shops), children }
}
