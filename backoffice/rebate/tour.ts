/*
 * Registers the design `rebate-tour`: a banner with three slides above a list of shops in three
 * tabs. Slides and rows refer to shops by name, and `shopNamed` finds the record whose id goes
 * into the links. A name has to match the table of shops exactly, as reading the id of a shop that
 * isn't found throws an error.
 */
import { bannerAddress } from '../core/addresses.ts'
import { design } from '../core/designs.ts'
import { goodsCards } from '../shell/designs/parts.ts'
import { page } from '../shell/designs/routes.ts'
import { bestRate, logo, rebate, shops } from './shops/index.ts'

/* The page 旅行返利. */

const shopNamed = (name: string) => shops.find((shop) => shop.name === name)!

/**
 * Two pictures share one hue: the banner with text and button, and a slightly larger one without
 * either.
 */
const slide = (title: string, subtitle: string, emoji: string, hue: number, shop: string) => ({
  imgurl: bannerAddress({ title, subtitle, button: '去看看', emoji, hue, width: 1030, height: 400 }),
  imgurlTwo: bannerAddress({ title: '', emoji: '', hue, width: 1080, height: 420 }),
  iosswitch: 0,
  androidswitch: 0,
  route: page('rebate/rebate-detail', 'rebate-detail', { id: shopNamed(shop).id }),
})

/** The page is the same for everybody, so it shows the rate of the lowest level. */
const shopRow = (name: string, more = {}) => {
  const shop = shopNamed(name)
  // One figure stands for all shelves of the shop, hence the 起 ("from") after it.
  const commission_rate = `${rebate(undefined, bestRate(shop))}起`
  return {
    id: shop.id,
    url: `partners/rebate/${shop.id}`,
    logo: logo(shop),
    name,
    remark: '返',
    commission_rate,
    ...more,
  }
}

/**
 * The same `cid` goes into two queries, which differ just in `apitype`. `goodsdata` follows the
 * spread, so it wins over a field of that name in `goodsCards`.
 */
const tab = (name: string, cid: number, ...list: ReturnType<typeof shopRow>[]) => ({
  name,
  list,
  private: {
    ...goodsCards,
    goodsdata: {
      url: 'goods_data/index',
      parameter: ['jd', 'tb'].map((apitype) => ({ datatype: 'custom', apitype, cid })),
    },
  },
})

design('rebate-tour', () => [
  {
    moduleName: 'RebateBanner',
    page_info: { title: '旅行返利', headbgColor: '#ffffff', headfontColor: '#333333' },
    public: { cardType: 1, radius: ['topl', 'topr', 'bottomr', 'bottoml'], in_background: '' },
    private: { imgh: '2.575', autoplay: 1, speed: 4, loop: 1, style: 'slide', headnav: 2, lunboType: 2 },
    dataset: [
      slide('去有风景的地方住', '民宿、露营都有返利', 'house-with-garden', 142, '远山民宿'),
      slide('跳进夏天的海', '海岛自由行，提前订更省', 'beach-with-umbrella', 196, '鲸落度假'),
      slide('提前一周，常有好价', '国内国际机票一起比', 'airplane', 28, '云上机票'),
    ],
  },
  {
    moduleName: 'RebateList',
    private: { color: '#ff454d', islist: 1 },
    cate: [
      tab('住得好', 503, shopRow('远山民宿'), shopRow('一宿酒店', { isnew: 1 })),
      tab('走得快', 502, shopRow('云上机票'), shopRow('慢行车票')),
      tab('玩得开心', 1303, shopRow('鲸落度假'), shopRow('枫叶直邮', { isnew: 1 })),
    ],
  },
])
