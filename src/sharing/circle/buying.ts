/*
 * Opens goods for buying once the user has passed the check for their platform. Goods of type "tb"
 * open directly by their id, while others first need a link from the server, which goes to JD
 * where possible and to a web page otherwise. A layer is shown meanwhile and closed at the end.
 */
import {
  ask,
  CiteBaichuan,
  openForUser,
  openInJd,
  pelDohasAccreditVux,
  pelDoisLoginOpenVux,
  pelDolayerGotaobaoVux,
  wait,
  type Value,
} from '@/core'
import { H } from '@/engine/page'

/** PDD and Vipshop have links for several uses. */
type BuyLink = string | { mobile_short_url?: string; noEvokeUrl?: string }

async function buyLink(apitype: string, goodsid: Value, supplierid: Value) {
  const link = await ask<BuyLink>('goods_details/getBuyLink', { goodsid, apitype, supplierid })
  // `typeof null` is "object" too, hence the `?.`. An empty short link also gives way to
  // `noEvokeUrl`.
  return typeof link === 'object' ? link?.mobile_short_url || link?.noEvokeUrl : link
}

function openWeb(type: string, url: string) {
  const pageParam = { url, urlType: 'default', type, title: '购买商品' }
  void openForUser('index/url', pageParam)
}

async function openElsewhere(type: string, id: Value, supplierId: Value): Promise<boolean> {
  const link = await buyLink(type, id, supplierId)
  if (!link) return false
  if (type !== 'jd' || !(await openInJd(link))) openWeb(type, link)
  return true
}

const jumpTime = 1500

/** Buys goods that a report names, on the platform that sells them. */
export async function pelDobuyCircleGodosVux(type: string, id: Value, supplierId: Value = '') {
  const isTaobao = type === 'tb'
  if (!(await (isTaobao ? pelDohasAccreditVux() : pelDoisLoginOpenVux()))) return
  pelDolayerGotaobaoVux({ type })
  const isOpen = isTaobao
    ? // It tells itself what went wrong.
      await CiteBaichuan.showDetail(String(id)).then(() => true)
    : await openElsewhere(type, id, supplierId)
  // Keeps the layer for another 1.5 seconds after a jump. Without a link it closes at once.
  if (isOpen) await wait(jumpTime)
  H.closeFrame('layer-gotaobao')
}
