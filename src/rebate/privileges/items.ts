import {
  follow,
  hasVipcard,
  pelDoisLoginOpenVux,
  pelDoisNullVux,
  type ReviewSwitches,
  type RouteRecord,
  type Value,
} from '@/core'
import { cardOffer } from './offer'

/** The way into something that one needs the card for. */
export interface PrivilegeItem extends ReviewSwitches {
  imgurl?: string
  text?: string
  color?: string
  remark?: string
  /** 1: `toptext` stands over the picture. */
  ishint?: Value
  toptext?: string
  route?: RouteRecord
}

export interface PrivilegeGroup {
  name: string
  list?: PrivilegeItem[]
  backgroundColor?: string
}

/** Whether the user may buy what is for those with a card. Others are led to the login or to the card. */
export const mayEnter = async () => (await pelDoisLoginOpenVux()) && hasVipcard(cardOffer.value)

/** Leads users with a card to where an item leads. */
export async function openItem({ route, text }: PrivilegeItem) {
  if (!(await mayEnter()) || pelDoisNullVux(route)) return
  follow({ ...route, pageParam: { ...route!.pageParam, title: text } })
}
