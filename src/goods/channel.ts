import { siteUrl } from '@/core'

const told = /close=(?<close>.*)&relation_id=(?<relationId>.*)&special_id=(?<specialId>.*)$/

/**
 * The ids that Taobao gives a user who promotes goods, when an address tells them. Only the operator's own pages may:
 * whoever else could set them would earn with the user's purchases.
 */
export function channelIds(address: string): { close: string; relationId: string; specialId: string } | undefined {
  if (!URL.canParse(address) || new URL(address).origin !== new URL(siteUrl()).origin) return
  return told.exec(address)?.groups as ReturnType<typeof channelIds>
}
