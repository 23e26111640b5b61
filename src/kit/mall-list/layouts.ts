import type { texts } from './records'

type MallPart = keyof typeof texts | 'price' | 'finalPrice' | 'coupon' | 'badges' | 'stars'

export interface MallLayout {
  /** Two cards in a row. */
  isPaired?: boolean
  title: 1 | 2
  /** What the shop offers stands behind the title. */
  hasTags?: boolean
  /** The signs before the present and the former price. */
  signs?: [string, string]
  lines: MallPart[][]
  /** Whose details a tap opens; the goods' own platform when left out. */
  opens?: 'zy' | 'o2o'
}

/** The looks of a card of the app's own goods. Shops have one of their own, `o2oStore`. */
export const layouts: Partial<Record<string, MallLayout>> = {
  mallOne: { isPaired: true, title: 1, lines: [['price'], ['sales', 'score'], ['profit']] },
  mallTwo: { title: 1, signs: ['￥:', '￥:'], lines: [['info'], ['price'], ['hot', 'earning']], opens: 'zy' },
  mallThree: { title: 2, lines: [['price', 'coupon'], ['grabbed'], ['badges']], opens: 'zy' },
  mallFour: {
    isPaired: true,
    title: 2,
    signs: ['￥', ''],
    lines: [['price', 'coupon'], ['grabbed'], ['badges']],
    opens: 'zy',
  },
  o2oGoods: {
    title: 1,
    hasTags: true,
    signs: ['￥:', ''],
    lines: [
      ['address', 'distance'],
      ['stars', 'postage'],
      ['finalPrice', 'profit'],
    ],
    opens: 'o2o',
  },
}
