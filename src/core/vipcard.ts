import { storage } from '@/engine/page'
import { askQuietly } from './ask'
import { stored, type Value } from './globals'
import { openPage } from './open'

/** What the privilege card costs, and whether one is needed at all. */
export interface PrivilegeCardSetting {
  /** 1 a virtual card, 2 a physical one, 3 none is needed. */
  cardtype?: Value
}

export async function pelDogetVipcardDataVux() {
  const card = await askQuietly<PrivilegeCardSetting>('privilege_card/index')
  // The next user of this phone has another address.
  if (card) storage.set('vipcardData', { ...card, address: undefined })
}

/**
 * Whether the user holds a privilege card or needs none. Otherwise a popup offers one. Pages that have just asked for the
 * card's setting give it.
 */
export function hasVipcard(card = storage.get<PrivilegeCardSetting>('vipcardData')): boolean {
  if (Number(card?.cardtype) === 3 || stored('is_pay_card') === '1') return true
  openPage('vipcard/vipcard-popup', card)
  return false
}
