import {
  follow,
  requireVipcard,
  pelDoisLoginOpenVux,
  pelDoisNullVux,
  type ReviewSwitches,
  type RouteRecord,
  type Value,
} from '@/core'
import { cardOffer } from './offer'

/** A link to something that needs a privilege card. */
export interface PrivilegeItem extends ReviewSwitches {
  imgurl?: string
  text?: string
  color?: string
  remark?: string
  /** 1: `toptext` is shown over the picture. */
  ishint?: Value
  toptext?: string
  route?: RouteRecord
}

export interface PrivilegeGroup {
  name: string
  list?: PrivilegeItem[]
  backgroundColor?: string
}

/** Whether the user has a privilege card. Otherwise the login or the offer of a card opens. */
export const requireLoginAndVipcard = async () => (await pelDoisLoginOpenVux()) && requireVipcard(cardOffer.value)

/** Opens the route of an item for users with a card. */
export async function openItem({ route, text }: PrivilegeItem) {
  if (!(await requireLoginAndVipcard()) || pelDoisNullVux(route)) return
  follow({ ...route, pageParam: { ...route!.pageParam, title: text } })
}
