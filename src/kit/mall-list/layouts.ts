import type { cardTexts } from './records'

type MallPart = keyof typeof cardTexts | 'price' | 'finalPrice' | 'coupon' | 'badges' | 'stars'

export interface MallLayout {
  /** Two cards in a row. */
  isPaired?: boolean
  title: 1 | 2
  /** The offers of the shop follow the title. */
  hasTags?: boolean
  /** The signs before the price and the former price. */
  signs?: [string, string]
  lines: MallPart[][]
  /**
   * Which details page a tap opens: of the mall (`zy`) or of local shops. Left out, the platform of the goods decides.
   */
  opens?: 'zy' | 'o2o'
}

/** The card layouts for goods of the mall and of local shops. The style `o2oStore` shows shops instead. */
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
