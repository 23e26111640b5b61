import { finalPrice, type Goods } from '../goods/catalogue.ts'
import type { Dice } from '../core/random.ts'
import { yuan } from '../money.ts'
import type { Voice } from './voices.ts'

const priceLine = (goods: Goods) =>
  goods.coupon
    ? `★ 原价${yuan(goods.price)}元，领${yuan(goods.coupon)}元券，到手${yuan(finalPrice(goods))}元`
    : `★ 现在入手只要${yuan(finalPrice(goods))}元`

/** Praise by buyers, for goods of any kind. */
const praise = [
  '第三次回购了，品质一直很稳',
  '比商场便宜一大截，细节却没差',
  '本来只想试试，结果被朋友追着要链接',
  '和图片一模一样，没有色差',
  '发货快，包装也用心，拆开就很惊喜',
  '对比了好几家，最后还是选了它',
  '过了小半个月才来评价，确实值这个价',
  '客服很耐心，问什么都回',
  '送人也拿得出手，收到的人都说好',
  '全家一致通过，已经加购第二件',
]

/** The ways to write the middle part of a post. */
const middles: ((goods: Goods, roll: Dice, mark: string) => string[])[] = [
  ({ boasts }, roll, mark) => roll.some(boasts, 3).map((boast) => `${mark} ${boast}`),
  ({ kind, boasts }, roll) => [
    `${boasts.join('、')}，${kind.uses.join('、')}都合适。`,
    `买过的人说：“${roll.pick(praise)}。”`,
  ],
  ({ kind }, roll, mark) => [
    ...roll.some(praise, 2).map((said) => `${mark} ${said}`),
    `可选：${kind.variants.join(' / ')}`,
  ],
  ({ kind, boasts }, roll) => [`${roll.pick(praise)}。`, `#${kind.uses.join(' #')} #${roll.pick(boasts)}`],
]

/** The text of a post about goods. */
export function write(goods: Goods, { openings, closings, mark }: Voice, roll: Dice): string {
  const words: Record<string, string> = {
    name: goods.kind.name,
    short: goods.shortTitle,
    price: String(yuan(finalPrice(goods))),
    use: roll.pick(goods.kind.uses),
  }
  const lines = [
    roll.pick(openings).replace(/\{(\w+)\}/g, (_, word) => words[word]),
    ...roll.pick(middles)(goods, roll, mark),
    priceLine(goods),
    roll.pick(closings),
  ]
  return lines.join('\n')
}

/** The placeholder for the code of the goods in a comment. */
export const codePlace = '｛淘口令｝'

const comments = [
  `复制${codePlace}打开手机淘宝，{price}元带走～`,
  `想要的复制这条${codePlace}，打开淘宝就能看到`,
  `好价在这里：${codePlace} 复制后打开淘宝就能买`,
  `口令放评论啦：${codePlace}，打开淘宝直接下单`,
]

/** The comment below a post about Taobao goods, with the code by which friends can buy. */
export const comment = (goods: Goods, roll: Dice) =>
  roll.pick(comments).replace('{price}', String(yuan(finalPrice(goods))))

/** Replaces the placeholder in a comment by a code. Without a placeholder, the code comes last. */
export const withCode = (template: string, code: string) =>
  template.includes(codePlace) ? template.replaceAll(codePlace, code) : `${template} ${code}`.trim()
