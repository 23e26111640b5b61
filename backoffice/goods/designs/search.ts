import { bannerAddress } from '../../core/addresses.ts'
import { design, type Route } from '../../core/designs.ts'
import { goodsCards } from '../../shell/designs/parts.ts'
import { page, routes } from '../../shell/designs/routes.ts'

/** The adverts' ratio of width to height. They are low, because users come here to search. */
const ratio = 4.3

const advert = (title: string, subtitle: string, emoji: string, hue: number, route: Route) => ({
  imgurl: bannerAddress({ title, subtitle, emoji, hue, width: 1030, height: Math.round(1030 / ratio) }),
  route,
  iosswitch: 0,
  androidswitch: 0,
})

const categories = (type: string) => page('goods/goods-cate', 'goods-cate', { type })

/** Around the search: the adverts of each platform, and how the goods that are found look. */
design('search', () => [
  {
    moduleName: 'Search',
    private: {
      advert: {
        tb: [
          advert('看视频挑好物', '真人实拍，所见即所得', 'clapper-board', 262, routes.videos),
          advert('分类逛一逛', '不知道搜什么？从分类开始', 'shopping-bags', 12, categories('tb')),
        ],
        jd: [advert('京东好物分类', '按类挑选，更快找到', 'package', 4, categories('jd'))],
        pdd: [advert('拼多多好物分类', '按类挑选，更快找到', 'red-heart', 340, categories('pdd'))],
      },
      cardType: 1,
      radius: ['topl', 'topr', 'bottomr', 'bottoml'],
      imgh: ratio,
      margin_top: 25,
      margin_bottom: 0,
      out_background: '',
    },
  },
  {
    moduleName: 'ListData',
    private: goodsCards,
  },
])
