import { H } from '@/engine/page'
import { openPage } from '@/core'
import type { StoreRecord } from '@/mall'

/* How the user reaches a local shop. */

export function callShop({ mobile }: StoreRecord) {
  if (mobile) openPage('layer/phone-call', { mobile }, { name: 'phone-call' })
  else H.toast('该商家暂未设置电话')
}

/** Lets the user choose a map app, which shows the way to the shop. */
export function walkToShop({ address, lng, lat }: StoreRecord) {
  if (lng && lat) openPage('layer/bmap-comfirm', { address, lng, lat }, { name: 'bmap-comfirm' })
  else H.toast('该商家暂不支持到店取货')
}
