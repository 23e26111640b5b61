import { openPage, showHome, type Value } from '@/core'

/** An outside shop whose orders earn a rebate. */
export interface RebateShop {
  /** The id of the shop. */
  plan_id?: Value
  name?: string
  logo?: string
  /** The highest rebate as a text, such as "5%". */
  commission_rate?: string
  url?: string
  /** The label before the rebate. Default: "最高返". */
  remark?: string
  /** 1: the shop has the badge "新". */
  isnew?: Value
}

export interface ShopDetails extends RebateShop {
  /** Markup. */
  description?: string
  /** The rebates by kind of order. */
  commission_policy?: { cate: string; commission: string }[]
}

/** The parameters of the window with a shop's web page. */
export interface ShopVisit {
  title?: string
  url?: string
  commission_rate?: Value
  id?: Value
  /** 1 (default): below the page is a bar with the rebate and a button to share the link. */
  isfooter?: Value
  /** The styles of the header. */
  style?: Record<string, string>
}

export const openRules = () => openPage('rebate/rebate-rules', {}, { reload: true })

export const openDetails = (id?: Value) => openPage('rebate/rebate-detail', { id }, { reload: true })

const openChannel = (name: string) => () => openPage('index/index', {}, { name })

/** The large platforms have a channel of their own in the app. */
const channels: [domain: RegExp, open: () => void][] = [
  [/\btmall\.com/, showHome],
  [/\bjd\.(com|hk)/, openChannel('jd')],
  [/\byangkeduo\.com/, openChannel('pdd')],
  [/\bvip\.com/, openChannel('vip')],
  [/\bsuning\.com/, openChannel('suning')],
]

/** Opens the app's own channel for the shop at this address. Gives `false` if there is none. */
export function openOwnChannel(address = ''): boolean {
  const channel = channels.find(([domain]) => domain.test(address))
  channel?.[1]()
  return channel !== undefined
}
