import { platforms, type Value } from '@/core'
import type { SubCategory } from '../circle/sub-categories'

/** A post of the older circle. */
export interface ClassicCircleItem {
  id: number
  /** The platform of the goods. */
  pid: Value
  type?: string
  goodsid: string
  title: string
  /** Markup. */
  copywriting: string
  comment: string[]
  /** Unix seconds. */
  create_time: number
  img: string[]
  discount_price: Value
  coupon: Value
  commission: Value
}

export interface ClassicSubCategory extends SubCategory {
  /** 1: the posts are selected automatically, and `id` is the id of their goods. */
  sharesite: Value
}

const numbers: Partial<Record<string, string>> = { 4: 'tb', 5: 'pdd', 6: 'jd' }

/** The platform of the goods, as endpoints name it. */
export const typeOf = ({ pid, type }: ClassicCircleItem) => numbers[pid] ?? type ?? 'tb'

const names = new Map(Object.values(platforms).map((platform) => [platform?.type, platform?.name]))

export const platformName = (post: ClassicCircleItem) => names.get(typeOf(post)) ?? '淘宝'

/** Sample posts for the skeleton of a list. */
export const samples: ClassicCircleItem[] = [0, 1].map((id) => ({
  id,
  pid: 4,
  goodsid: '',
  title: '',
  copywriting: '<br><br>',
  comment: [],
  create_time: 0,
  img: ['', '', ''],
  discount_price: 0,
  coupon: 0,
  commission: 0,
}))
