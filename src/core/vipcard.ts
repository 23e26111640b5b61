import { storage } from '@/engine/page'
import { askQuietly } from './ask'
import { stored, type Value } from './globals'
import { openPage } from './open'

/** The operator's settings for the privilege card. */
export interface PrivilegeCardSetting {
  /** 1: a virtual card, 2: a physical one, 3: users need no card. */
  cardtype?: Value
}

export async function pelDogetVipcardDataVux() {
  const card = await askQuietly<PrivilegeCardSetting>('privilege_card/index')
  // The address belongs to this user, and the next user of the phone must not see it.
  if (card) storage.set('vipcardData', { ...card, address: undefined })
}

/**
 * Whether the user has a privilege card or needs none. If not, a popup offers one. `card` has the settings, if the page
 * has just loaded them.
 */
export function requireVipcard(card = storage.get<PrivilegeCardSetting>('vipcardData')): boolean {
  if (Number(card?.cardtype) === 3 || stored('is_pay_card') === '1') return true
  openPage('vipcard/vipcard-popup', card)
  return false
}
