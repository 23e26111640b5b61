import type { GoodsRecord } from '@/core'
import { priceFormat, volumeFormat, type Earnings } from '@/kit'

/** A short text on a card. One that says nothing isn't drawn. */
interface Note {
  look: 'earn' | 'earn more' | 'sold' | 'amount' | 'after'
  text: (goods: GoodsRecord, earnings: Earnings) => string | false
}

const earning = (label: string | undefined, look: Note['look'] = 'earn'): Note => ({
  look,
  text: (goods, { earns, label: usual }) => earns(goods) && `${label ?? usual}￥${priceFormat(goods.commission)}`,
})

const isThere = (value: unknown) => value !== undefined && value !== null && value !== '' && value !== 0

export const notes = {
  income: earning('预估收益'),
  estimate: earning(undefined),
  shared: earning('分享赚', 'earn more'),
  earns: earning('赚'),
  upgrade: {
    look: 'earn more',
    text: (goods, { earnsMore }) => earnsMore(goods) && `升级赚￥${priceFormat(goods.commission_sub![0])}`,
  },
  /** These two also tell an earning of nothing, as long as the server sends one. */
  anyEstimate: {
    look: 'earn',
    text: ({ commission }, { areShown, label }) =>
      areShown && isThere(commission) && `${label}￥${priceFormat(commission)}`,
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
  grabbedIfKnown: { look: 'sold', text: ({ volume }) => isThere(volume) && `已抢${volumeFormat(volume)}件` },
  snapped: { look: 'sold', text: ({ volume }) => `全场火爆疯抢${volumeFormat(volume)}件` },
} satisfies Record<string, Note>

type Part =
  | keyof typeof notes
  /** What one pays, alone, after the word "券后", or beside the former price, with and without the word "到手". */
  | 'final'
  | 'labelledFinal'
  | 'inHand'
  | 'price'
  /** The former price, with the platform that asks it. */
  | 'former'
  /** A badge for the coupon; `anyCoupon` is outlined, and there without a coupon, too. */
  | 'coupon'
  | 'anyCoupon'

export interface Kind {
  /** Two cards in a row. */
  isPaired?: boolean
  /** Lines of the title. */
  title: 1 | 2
  /** So many cards from the first on carry a flag with their place. */
  ranked?: number
  /** Flags say "04" in place of "4". */
  isFullyNumbered?: boolean
  /** The parts below the title, line by line. */
  lines: Part[][]
  /** Below them: how many people bought, and a call to join them. */
  bar?: { text: (count: string) => string; call: string }
  /** On sale for some hours only: the button tells whether it is time. */
  isTimed?: boolean
}

const ranking: Kind = {
  title: 1,
  ranked: 5,
  lines: [
    ['income', 'coupon'],
    ['former', 'labelledFinal'],
  ],
  bar: { text: (count) => `爆卖${count}单`, call: '马上抢' },
}

/** The rows below a podium. */
const belowPodium: Kind = {
  title: 1,
  ranked: 5,
  isFullyNumbered: true,
  lines: [['coupon', 'earns'], ['inHand']],
  bar: { text: (count) => `全场火爆疯抢${count}件`, call: '立即抢购' },
}

/** The cards of goods, by the names under which page designs know them, too. */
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
    bar: { text: (count) => `已抢${count}件`, call: '抢' },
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
