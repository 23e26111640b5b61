import { openPage, showHome, type Value } from '@/core'

/** An outside shop whose orders earn a rebate. */
export interface RebateShop {
  /** By this number the shop is known everywhere. */
  plan_id?: Value
  name?: string
  logo?: string
  /** The highest rebate, as people read it. */
  commission_rate?: string
  url?: string
  /** What stands before the rebate, where that isn't the highest one. */
  remark?: string
  /** 1: has a badge. */
  isnew?: Value
}

export interface ShopDetails extends RebateShop {
  /** Markup. */
  description?: string
  /** What comes back, by what is ordered. */
  commission_policy?: { cate: string; commission: string }[]
}

/** What the window of a shop's web page is opened with. */
export interface ShopVisit {
  title?: string
  url?: string
  commission_rate?: Value
  id?: Value
  /** 1 when left out: the rebate, and a button to share the link, stand below the page. */
  isfooter?: Value
  /** The look of the header. */
  style?: Record<string, string>
}

export const openRules = () => openPage('rebate/rebate-rules', {}, { reload: true })

export const openDetails = (id?: Value) => openPage('rebate/rebate-detail', { id }, { reload: true })

const openChannel = (name: string) => () => openPage('index/index', {}, { name })

/** The large platforms have a part of the app to themselves. */
const channels: [domain: RegExp, open: () => void][] = [
  [/\btmall\.com/, showHome],
  [/\bjd\.(com|hk)/, openChannel('jd')],
  [/\byangkeduo\.com/, openChannel('pdd')],
  [/\bvip\.com/, openChannel('vip')],
  [/\bsuning\.com/, openChannel('suning')],
]

/** Shows the app's own part for the shop at an address. False when there is none. */
export function openOwnChannel(address = ''): boolean {
  const channel = channels.find(([domain]) => domain.test(address))
  channel?.[1]()
  return channel !== undefined
}
