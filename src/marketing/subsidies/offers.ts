import { useResource, type Value } from '@/core'

/** Goods of a campaign, as the server sends them. */
export interface OfferRecord {
  goods_id: string
  img: string
  title: string
  shop_type: string
  coupon_price: Value
  /** The price before the subsidy. */
  discount_price: Value
  /** Unix seconds. */
  end_time: Value
}

/** A period of a campaign: its picture, its colours and who can take part. */
export interface CampaignPeriod {
  img?: string
  bg_one?: string
  bg_two?: string
  /** The names of the member levels that can take part. */
  level_ch?: string[]
}

/** The goods of the present, the next and the previous period. These fields are the same in all campaigns. */
export interface CampaignGoods<Offer> {
  goods_now?: Offer[]
  goods_next?: Offer[]
  goods_his?: Offer[]
}

/** The subsidy for goods, as their card shows it. */
export interface Subsidy {
  amount: Value
  /** The part of the subsidies that is left, in per cent. */
  left: number
  /** The text with the price. */
  price: string
}

export interface Qualification {
  show: Value
  free_surplus: Value
  normal_surplus: Value
  /** `true` if the user can take part, otherwise the reason why not. */
  hasPower: unknown
}

/** The part that is left, in per cent. 0 if the numbers are impossible. */
export const shareLeft = (left: Value, total: Value) => {
  const [part, whole] = [Number(left), Number(total)]
  return whole > 0 && part >= 0 && part <= whole ? (part / whole) * 100 : 0
}

/** The price minus the subsidy. It has one decimal, and two below 0.1 yuan. */
export function reducedPrice(price: Value, subsidy: Value) {
  const left = Number(price) - Number(subsidy)
  return left.toFixed(left < 0.1 ? 2 : 1)
}

/** A text that says how long an offer goes on. */
export function remaining(seconds: number) {
  if (seconds <= 0) return '已结束'
  const [days, hours] = [Math.floor(seconds / 86_400), Math.floor(seconds / 3600) % 24]
  return `剩下${days}天${hours}小时${Math.floor(seconds / 60) % 60}分${seconds % 60}秒`
}

/** From this number on there is no limit. */
const unlimited = 999_990

export const timesText = ({ free_surplus, normal_surplus }: Qualification) =>
  `免费资格${free_surplus}次，普通资格${Number(normal_surplus) >= unlimited ? '无限' : normal_surplus}次，不要买超哦。`

/** Loads whether the user may take part in a campaign, and how often. */
export const useQualification = (url: string) =>
  useResource<Qualification, { zige?: Qualification }>(url, {}, { read: ({ data }) => data?.zige })
