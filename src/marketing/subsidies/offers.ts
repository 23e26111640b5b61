import { useResource, type Value } from '@/core'

/** Goods of a campaign, as the server names them. */
export interface OfferRecord {
  goods_id: string
  img: string
  title: string
  shop_type: string
  coupon_price: Value
  /** What they cost before the subsidy. */
  discount_price: Value
  /** Unix seconds. */
  end_time: Value
}

/** When goods were or will be on offer, and for whom. */
export interface CampaignPeriod {
  img?: string
  bg_one?: string
  bg_two?: string
  /** The names of the member levels. */
  level_ch?: string[]
}

/** What a campaign has in common, whatever it calls its periods. */
export interface CampaignGoods<Offer> {
  goods_now?: Offer[]
  goods_next?: Offer[]
  goods_his?: Offer[]
}

/** What a card shows besides the goods themselves. */
export interface Subsidy {
  amount: Value
  /** How much is left of it, in per cent. */
  left: number
  /** What remains to be paid, with its label. */
  price: string
}

export interface Qualification {
  show: Value
  free_surplus: Value
  normal_surplus: Value
  /** True, or the reason why the user can't take part. */
  hasPower: unknown
}

/** So many per cent of the subsidies are left. Counts that can't be leave none. */
export const shareLeft = (left: Value, total: Value) => {
  const [part, whole] = [Number(left), Number(total)]
  return whole > 0 && part >= 0 && part <= whole ? (part / whole) * 100 : 0
}

/** What remains of a price, as short as labels want it. */
export function reducedPrice(price: Value, subsidy: Value) {
  const left = Number(price) - Number(subsidy)
  return left.toFixed(left < 0.1 ? 2 : 1)
}

/** How long an offer goes on, in words. */
export function remaining(seconds: number) {
  if (seconds <= 0) return '已结束'
  const [days, hours] = [Math.floor(seconds / 86_400), Math.floor(seconds / 3600) % 24]
  return `剩下${days}天${hours}小时${Math.floor(seconds / 60) % 60}分${seconds % 60}秒`
}

/** From here on a count means that there is no limit. */
const unlimited = 999_990

export const timesText = ({ free_surplus, normal_surplus }: Qualification) =>
  `免费资格${free_surplus}次，普通资格${Number(normal_surplus) >= unlimited ? '无限' : normal_surplus}次，不要买超哦。`

/** Whether the user may take part, and how often. */
export const useQualification = (url: string) =>
  useResource<Qualification, { zige?: Qualification }>(url, {}, { read: ({ data }) => data?.zige })
