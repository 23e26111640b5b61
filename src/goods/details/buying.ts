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

/** Goods on their way to the platform that sells them. */
interface Wanted {
  card: GoodsCard
  goods: GoodsDetails
  /** What the user earns with them. */
  commission: Value
  /** The platform compares prices: an own order earns nothing. */
  isCompared?: boolean
  /** How the window with the platform's page differs from the usual one. */
  window?: { title: string; ispddDetail: boolean }
}

interface PddLink {
  mobile_short_url: string
  /** 1: PDD counts the user's promotion. */
  authorization: Value
}

/** The link under which the goods are bought so that the user earns; nothing when there is none. */
const buyLink = <T = string>({ card: { id, type, supplierid } }: Wanted, more = {}) =>
  askQuietly<T>('goods_details/getBuyLink', { goodsid: id, apitype: type, supplierid, ...more })

const pddLink = (wanted: Wanted) => {
  const { search_id = '', goods_sign = '', zs_duo_id = '' } = wanted.card
  return buyLink<PddLink>(wanted, { searchId: search_id, goodsSign: goods_sign, zs_duo_id })
}

/** Opens the platform's page in a window of the app. */
function openWeb({ card, window }: Wanted, title: string, url: string | undefined, more = {}): boolean {
  if (!url) return false
  const pageParam = { url, urlType: 'default', type: card.type, title, ...more, ...window }
  void openForUser('index/url', pageParam)
  return true
}

/** The window closes when the user returns from PDD's app. */
const openPdd = (wanted: Wanted, link?: PddLink) =>
  openWeb(wanted, '拼多多领券', link?.mobile_short_url, { ispddDetail: true })

async function openJd(wanted: Wanted, url: string | undefined): Promise<boolean> {
  if (!url) return false
  // What the purchase brings is seen before another app lies over it.
  await wait(300)
  return (await openInJd(url)) || openWeb(wanted, '京东领券', url)
}

/** Takes away what tells of the purchase. */
function uncover() {
  H.closeFrame('layer-gotaobao')
  return true
}

/** Opens the goods where they are sold; false when there is no way there. */
const ways: Partial<Record<string, (wanted: Wanted) => Promise<boolean>>> = {
  // It tells itself what went wrong, and is done when the user is back from there.
  tb: ({ card }) => CiteBaichuan.showDetail(String(card.id)).then(uncover),
  jd: async (wanted) => openJd(wanted, await buyLink(wanted)),
  pdd: async (wanted) => openPdd(wanted, await pddLink(wanted)),
  vip: async (wanted) => openWeb(wanted, '唯品会', (await buyLink<{ noEvokeUrl: string }>(wanted))?.noEvokeUrl),
  mgj: async (wanted) => openWeb(wanted, '蘑菇街', await buyLink(wanted)),
  async suning(wanted) {
    const { goods_url: goodsUrl, coupon_url: couponUrl } = wanted.goods
    return openWeb(wanted, '苏宁', await buyLink(wanted, { goodsUrl, couponUrl }))
  },
}

/** Promoting goods of Taobao needs an authorisation besides the login. */
const mayEarn = ({ card }: Wanted) => (card.type === 'tb' ? pelDohasAccreditVux() : pelDoisLoginOpenVux())

/** Takes the user to the platform, past a popup that tells what the purchase brings. */
export async function buy(wanted: Wanted) {
  if (!(await mayEarn(wanted))) return
  const { card, goods } = wanted
  const commission = wanted.isCompared ? 0 : wanted.commission
  const total = fromCents(toCents(goods.coupon_price) + toCents(commission))
  pelDolayerGotaobaoVux({ type: card.type, commission, coupon_price: goods.coupon_price, total })
  const way = ways[card.type]
  if (!way) return
  // Who returns from another app closes it, too.
  whenCovered(uncover)
  if (await way(wanted)) return
  H.toast('获取转链失败')
  uncover()
}

/** Opens the page on which the goods are shared to earn. PDD first wants to know the promoter. */
export async function share(wanted: Wanted) {
  if (!(await mayEarn(wanted))) return
  const { card, goods, commission } = wanted
  if (card.type === 'pdd') {
    const link = await pddLink(wanted)
    if (!link) return H.toast('获取转链失败')
    if (!isOn(link.authorization)) return void openPdd(wanted, link)
  }
  const { id, type, supplierid = '', search_id = '', goods_sign: goodsSign = '', zs_duo_id = '' } = card
  const known = { id, type, goodsSign, zs_duo_id, search_id, ...(type !== 'tb' && { supplierid }) }
  const param = { ...known, commission, sintro: goods.intro, video: goods.video ?? '', goods }
  openPage('goods/goods-share', param, { reload: true })
}
