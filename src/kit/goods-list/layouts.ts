/** The parts that a card can show below its title. */
type CardPart =
  | 'seller'
  | 'price'
  | 'finalPrice'
  | 'formerPrice'
  | 'grabbed'
  | 'sold'
  | 'bought'
  | 'coupon'
  | 'earnings'
  | 'upgrade'
  | 'buy'

export interface Layout {
  /** How many lines the title may have. */
  title: 1 | 2
  /** The text `show` of the list's style follows the title. */
  hasNote?: boolean
  lines: CardPart[][]
  /** How earnings are written. Left out, it is "预估赚￥2.5"; `yuan` gives "预估赚2.5元", and `short` rounds the amount. */
  earning?: 'yuan' | 'short'
}

/**
 * The card layouts that page designs can choose, and `daily` for the daily sign-in. The first six are for one card in a
 * row, the others for two.
 */
export const layouts: Partial<Record<string, Layout>> = {
  one: { title: 1, lines: [['seller'], ['price', 'grabbed'], ['coupon'], ['earnings', 'upgrade']] },
  two: { title: 1, lines: [['seller'], ['earnings', 'upgrade'], ['grabbed'], ['price', 'coupon']] },
  three: { title: 1, lines: [['seller'], ['price', 'grabbed'], ['coupon'], ['earnings']] },
  six: { title: 2, lines: [['seller'], ['coupon', 'earnings'], ['price', 'sold']], earning: 'yuan' },
  seven: { title: 2, lines: [['seller'], ['price'], ['coupon', 'earnings']] },
  eight: { title: 2, lines: [['price'], ['coupon', 'earnings'], ['seller', 'sold']] },

  four: { title: 2, hasNote: true, lines: [['seller'], ['price'], ['grabbed', 'coupon'], ['earnings']] },
  five: {
    title: 2,
    hasNote: true,
    lines: [['seller', 'grabbed'], ['finalPrice'], ['formerPrice', 'coupon'], ['earnings', 'upgrade']],
    earning: 'short',
  },
  nine: { title: 2, hasNote: true, lines: [['seller'], ['price', 'sold'], ['coupon', 'earnings']], earning: 'yuan' },
  ten: {
    title: 2,
    hasNote: true,
    lines: [['seller'], ['coupon', 'earnings'], ['price'], ['sold', 'buy']],
    earning: 'yuan',
  },
  eleven: {
    title: 2,
    hasNote: true,
    lines: [['seller'], ['price'], ['sold'], ['coupon', 'earnings']],
    earning: 'yuan',
  },
  daily: { title: 1, lines: [['finalPrice', 'bought'], ['coupon'], ['earnings', 'upgrade']] },
}
