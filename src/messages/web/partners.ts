import { md5 } from 'js-md5'
import { build } from '@config'
import { H } from '@/engine/page'
import { askFully, serverNow, setting, uid, withQuery } from '@/core'
import type { PartnerAccount } from '../app-settings'
import { decoded } from './address'

/** Asks the server for the user's link to the fuel partner. A toast says why there is none. */
async function fuelLink() {
  const reply = await askFully<string>('tuanyou')
  if (reply?.code) return reply.data
  if (reply) H.toast(reply.msg)
}

/** The link to a partner's page, with the user's id and a signature. The key itself isn't part of it. */
function signedLink(page: string, account?: PartnerAccount): string | undefined {
  if (!account) return undefined
  const user = { agentId: account.id ?? '', machineCode: uid(), timestamp: serverNow() }
  const text = Object.entries({ ...user, secretKey: account.signature ?? '' }).map(
    ([name, value]) => `${name}=${value}`,
  )
  const sign = md5(text.join('&')).toUpperCase()
  const { machineCode, agentId, timestamp } = user
  return withQuery(page, `machineCode=${machineCode}&agentId=${agentId}&timestamp=${timestamp}&sign=${sign}`)
}

/** The link to a partner: "tuanyou" sells fuel, "sanliuwu" coupons, any other type fast food. */
export async function partnerLink(type: string): Promise<string | undefined> {
  if (type === 'tuanyou') return fuelLink()
  return type === 'sanliuwu'
    ? signedLink(build.couponPartner, setting().sanliuwu)
    : signedLink(build.foodPartner, setting().KFC)
}

/** Whether a page is about to open the map app. */
export const leadsToAmap = (address: string) => /amap\.com\/callAPP/.test(decoded(address))
