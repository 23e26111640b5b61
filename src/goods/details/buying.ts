import { H } from '@/engine/page'
import {
  askQuietly,
  CiteBaichuan,
  fromCents,
  isOn,
  openForUser,
  openInJd,
  openPage,
  pelDohasAccreditVux,
  pelDoisLoginOpenVux,
  pelDolayerGotaobaoVux,
  toCents,
  wait,
  whenCovered,
  type Value,
} from '@/core'
import type { GoodsCard, GoodsDetails } from './record'

/** Goods that the user wants to buy or share. */
interface ChosenGoods {
  card: GoodsCard
  goods: GoodsDetails
  /** The commission that the user earns. */
  commission: Value
  /** The platform compares prices: the user's own order may earn no commission. */
  isCompared?: boolean
  /** Parameters of the window with the platform's page that differ from the usual ones. */
  window?: { title: string; ispddDetail: boolean }
}

interface PddLink {
  mobile_short_url: string
  /** 1: PDD knows the user as a promoter, so sales count for them. */
  authorization: Value
}

/** Loads the link with which the user earns when the goods are bought. Gives `undefined` when there is none. */
const buyLink = <T = string>({ card: { id, type, supplierid } }: ChosenGoods, more = {}) =>
  askQuietly<T>('goods_details/getBuyLink', { goodsid: id, apitype: type, supplierid, ...more })

const pddLink = (chosen: ChosenGoods) => {
  const { search_id = '', goods_sign = '', zs_duo_id = '' } = chosen.card
  return buyLink<PddLink>(chosen, { searchId: search_id, goodsSign: goods_sign, zs_duo_id })
}

/** Opens the platform's page in a window of the app. */
function openWeb({ card, window }: ChosenGoods, title: string, url: string | undefined, more = {}): boolean {
  if (!url) return false
  const pageParam = { url, urlType: 'default', type: card.type, title, ...more, ...window }
  void openForUser('index/url', pageParam)
  return true
}

/** With `ispddDetail` the window closes when the user returns from PDD's app. */
const openPdd = (chosen: ChosenGoods, link?: PddLink) =>
  openWeb(chosen, '拼多多领券', link?.mobile_short_url, { ispddDetail: true })

async function openJd(chosen: ChosenGoods, url: string | undefined): Promise<boolean> {
  if (!url) return false
  // Show the popup with the user's gain for a moment before JD's app covers it.
  await wait(300)
  return (await openInJd(url)) || openWeb(chosen, '京东领券', url)
}

/** Closes the popup that shows the user's gain. */
function uncover() {
  H.closeFrame('layer-gotaobao')
  return true
}

/** For each platform, the function that opens the goods there. It gives `false` when there is no link. */
const openers: Partial<Record<string, (chosen: ChosenGoods) => Promise<boolean>>> = {
  // This call shows its own error messages, and settles when the user has returned from Taobao.
  tb: ({ card }) => CiteBaichuan.showDetail(String(card.id)).then(uncover),
  jd: async (chosen) => openJd(chosen, await buyLink(chosen)),
  pdd: async (chosen) => openPdd(chosen, await pddLink(chosen)),
  vip: async (chosen) => openWeb(chosen, '唯品会', (await buyLink<{ noEvokeUrl: string }>(chosen))?.noEvokeUrl),
  mgj: async (chosen) => openWeb(chosen, '蘑菇街', await buyLink(chosen)),
  async suning(chosen) {
    const { goods_url: goodsUrl, coupon_url: couponUrl } = chosen.goods
    return openWeb(chosen, '苏宁', await buyLink(chosen, { goodsUrl, couponUrl }))
  },
}

/** Asks for the login, and for Taobao goods also for Taobao's authorisation, without which the user earns nothing. */
const mayEarn = ({ card }: ChosenGoods) => (card.type === 'tb' ? pelDohasAccreditVux() : pelDoisLoginOpenVux())

/** Opens the goods on their platform. Meanwhile a popup shows the user's gain. */
export async function buy(chosen: ChosenGoods) {
  if (!(await mayEarn(chosen))) return
  const { card, goods } = chosen
  const commission = chosen.isCompared ? 0 : chosen.commission
  const total = fromCents(toCents(goods.coupon_price) + toCents(commission))
  pelDolayerGotaobaoVux({ type: card.type, commission, coupon_price: goods.coupon_price, total })
  const open = openers[card.type]
  if (!open) return
  // The popup also closes by itself when the user returns from another app.
  whenCovered(uncover)
  if (await open(chosen)) return
  H.toast('获取转链失败')
  uncover()
}

/**
 * Opens the page on which the user shares the goods. For PDD goods, the user first has to register with PDD as a
 * promoter.
 */
export async function share(chosen: ChosenGoods) {
  if (!(await mayEarn(chosen))) return
  const { card, goods, commission } = chosen
  if (card.type === 'pdd') {
    const link = await pddLink(chosen)
    if (!link) return H.toast('获取转链失败')
    if (!isOn(link.authorization)) return void openPdd(chosen, link)
  }
  const { id, type, supplierid = '', search_id = '', goods_sign: goodsSign = '', zs_duo_id = '' } = card
  const ids = { id, type, goodsSign, zs_duo_id, search_id, ...(type !== 'tb' && { supplierid }) }
  const param = { ...ids, commission, sintro: goods.intro, video: goods.video ?? '', goods }
  openPage('goods/goods-share', param, { reload: true })
}
