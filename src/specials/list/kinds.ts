import type { GoodsRecord } from '@/core'
import { priceFormat, volumeFormat, type Earnings } from '@/kit'

/** A short text on a card. It isn't drawn if the text is empty or `false`. */
interface Note {
  look: 'earn' | 'earn more' | 'sold' | 'amount' | 'after'
  text: (goods: GoodsRecord, earnings: Earnings) => string | false
}

const earning = (label: string | undefined, look: Note['look'] = 'earn'): Note => ({
  look,
  text: (goods, { earns, label: usual }) => earns(goods) && `${label ?? usual}￥${priceFormat(goods.commission)}`,
})

const hasValue = (value: unknown) => value !== undefined && value !== null && value !== '' && value !== 0

export const notes = {
  income: earning('预估收益'),
  estimate: earning(undefined),
  shared: earning('分享赚', 'earn more'),
  earns: earning('赚'),
  upgrade: {
    look: 'earn more',
    text: (goods, { earnsMore }) => earnsMore(goods) && `升级赚￥${priceFormat(goods.commission_sub![0])}`,
  },
  /** These two are also shown for earnings of 0, if the server sends a value. */
  anyEstimate: {
    look: 'earn',
    text: ({ commission }, { areShown, label }) =>
      areShown && hasValue(commission) && `${label}￥${priceFormat(commission)}`,
  },
  anyUpgrade: {
    look: 'earn more',
    text: ({ commission_sub: more }, { areShown }) => areShown && !!more?.length && `升级赚￥${priceFormat(more[0])}`,
  },
  amount: {
    look: 'amount',
    text: ({ coupon_price }) => Number(coupon_price) > 0 && `券额￥${priceFormat(coupon_price)}`,
  },
  anyAmount: { look: 'amount', text: ({ coupon_price }) => `券额￥${coupon_price ?? ''}` },
  afterCoupon: { look: 'after', text: () => '券后' },
  sold: { look: 'sold', text: ({ volume }) => `已售${volumeFormat(volume)}份` },
  grabbed: { look: 'sold', text: ({ volume }) => `已抢${volumeFormat(volume)}件` },
  grabbedIfKnown: { look: 'sold', text: ({ volume }) => hasValue(volume) && `已抢${volumeFormat(volume)}件` },
  snapped: { look: 'sold', text: ({ volume }) => `全场火爆疯抢${volumeFormat(volume)}件` },
} satisfies Record<string, Note>

type Part =
  | keyof typeof notes
  /**
   * The price to pay: alone, after the label "券后￥", after the label "到手￥" together with the former price, or together
   * with the former price alone.
   */
  | 'final'
  | 'labelledFinal'
  | 'inHand'
  | 'price'
  /** The former price, with the name of the platform. */
  | 'former'
  /** The coupon as a badge. `anyCoupon` has another look, and is also shown if there is no coupon. */
  | 'coupon'
  | 'anyCoupon'

export interface Kind {
  /** Shows two cards in a row. */
  isPaired?: boolean
  /** The number of lines for the title. */
  title: 1 | 2
  /** The number of cards, from the first on, that have a flag with their rank. */
  ranked?: number
  /** Flags show "04" instead of "4". */
  isFullyNumbered?: boolean
  /** The parts below the title, for each line. */
  lines: Part[][]
  /** A bar below the lines, with the number of buyers and a button. */
  bar?: { text: (count: string) => string; button: string }
  /** The goods are on sale for some hours only. The button shows whether the sale has begun. */
  isTimed?: boolean
}

const ranking: Kind = {
  title: 1,
  ranked: 5,
  lines: [
    ['income', 'coupon'],
    ['former', 'labelledFinal'],
  ],
  bar: { text: (count) => `爆卖${count}单`, button: '马上抢' },
}

/** The rows below the first three, which stand on a podium. */
const belowPodium: Kind = {
  title: 1,
  ranked: 5,
  isFullyNumbered: true,
  lines: [['coupon', 'earns'], ['inHand']],
  bar: { text: (count) => `全场火爆疯抢${count}件`, button: '立即抢购' },
}

/** The kinds of goods cards. Page designs use the same names. */
export const kinds: Partial<Record<string, Kind>> = {
  hotsale: ranking,
  hotsale1: ranking,
  belowPodium,
  hotsale2: { title: 1, ranked: 4, lines: [['snapped'], ['estimate', 'shared'], ['final', 'afterCoupon', 'coupon']] },
  pddspeciallist1: { isPaired: true, title: 2, lines: [['amount', 'sold'], ['price'], ['income']] },
  pddspeciallist2: { isPaired: true, title: 2, lines: [['price'], ['sold'], ['amount', 'earns']] },
  pddspeciallist3: { isPaired: true, title: 2, lines: [['labelledFinal'], ['amount', 'earns'], ['sold']] },
  seckill: { title: 2, isTimed: true, lines: [['anyAmount', 'earns'], ['grabbed'], ['price']] },
  bigbrandlist1: { title: 1, lines: [['estimate', 'upgrade'], ['price', 'anyCoupon'], ['grabbed']] },
  bigbrandlist2: { title: 1, lines: [['price', 'grabbed'], ['anyEstimate', 'anyUpgrade'], ['anyCoupon']] },
  recommend: {
    title: 1,
    lines: [['estimate'], ['price', 'coupon']],
    bar: { text: (count) => `已抢${count}件`, button: '抢' },
  },
  couponlive: {
    title: 1,
    lines: [
      ['estimate', 'shared'],
      ['former', 'grabbedIfKnown'],
      ['final', 'afterCoupon', 'coupon'],
    ],
  },
  featuredgoods: {
    title: 1,
    lines: [
      ['estimate', 'shared'],
      ['former', 'grabbed'],
      ['final', 'afterCoupon', 'coupon'],
    ],
  },
}
