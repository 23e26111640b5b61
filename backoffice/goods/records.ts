import { drawingAddress } from '../core/addresses.ts'
import { refuse, type Call } from '../endpoints.ts'
import { yuan } from '../money.ts'
import { finalPrice, type Goods, type Picture } from './catalogue.ts'
import { commissionFor, type Earning } from './commission.ts'
import { digits, hash } from '../core/random.ts'

/** The user who gets the reply, and the address of this server, for pictures. */
export type Reader = Pick<Call, 'user' | 'siteUrl'>

/** Where a picture lies on this server. */
export const pathOf = ({ icon, hue, upload }: Picture) => upload ?? drawingAddress(icon, hue)

export const pictureAddress = ({ siteUrl }: Pick<Call, 'siteUrl'>, picture: Picture) => siteUrl + pathOf(picture)

/** The user's income from the goods, in the fields of every goods record. */
export function earningFields({ user }: Pick<Call, 'user'>, earning: Earning) {
  const { own, next } = commissionFor(user, earning)
  return { commission: yuan(own), commission_sub: next ? [yuan(next.amount), next.level] : [] }
}

/** Calls about Suning's goods have to name their seller. It is empty for other platforms. */
export const supplierOf = ({ letter, shop }: Goods) => (letter === 'S' ? `00${shop.id.slice(-8)}` : '')

/** Fields that some platforms want back in later calls about the same goods. */
const platformFields: Partial<Record<Goods['letter'], (goods: Goods) => Record<string, string>>> = {
  P: ({ id }) => ({
    search_id: `${hash(`search ${id}`).toString(36)}-${id}`,
    goods_sign: `E9_${hash(`sign ${id}`).toString(36)}_${id.slice(-6)}`,
    zs_duo_id: digits(`unit ${id}`, 8),
  }),
  S: (goods) => ({ supplierid: supplierOf(goods) }),
}

/** Goods as lists show them. */
export const card = (reader: Reader, goods: Goods) => ({
  goods_id: goods.id,
  shop_type: goods.letter,
  title: goods.title,
  short_title: goods.shortTitle,
  intro: goods.intro,
  img: pictureAddress(reader, goods.pictures[0]),
  price: yuan(goods.price),
  discount_price: yuan(finalPrice(goods)),
  coupon_price: yuan(goods.coupon),
  ...earningFields(reader, { paid: finalPrice(goods), rate: goods.rate }),
  volume: goods.volume,
  coupon_receive: goods.coupon ? Math.round(goods.volume * 1.3) : 0,
  sellerId: goods.shop.id,
  sellerNick: goods.shop.name,
  ...platformFields[goods.letter]?.(goods),
})

export const notFound = () => refuse('该商品暂未参与推广')

export type GoodsRecord = ReturnType<typeof card>
