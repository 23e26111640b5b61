import { bannerAddress } from '../core/addresses.ts'
import { design, type Route } from '../core/designs.ts'
import { circles } from './shelves.ts'
import { category, home, page, routes } from '../shell/designs/routes.ts'

const slide = (title: string, subtitle: string, emoji: string, hue: number, route: Route) => ({
  imgurl: bannerAddress({ title, subtitle, emoji, hue, width: 1020, height: 425 }),
  route,
})

/** The banners above the posts of some shelves, by the shelf's id. */
const advert = {
  11: [
    slide(
      '发圈这样写',
      '文案配图都备好 一键就能发',
      'star-struck',
      20,
      page('activity/business-school-cate', 'school-cate', { id: 2, name: '发圈技巧' }),
    ),
    slide('限时抢购进行中', '每天五场 素材同步更新', 'alarm-clock', 350, routes.sale),
    slide('领券中心', '大额券先到先得', 'admission-tickets', 40, routes.largeCoupons),
  ],
  12: [slide('吃货零食节', '满3件再打8折', 'cookie', 32, category('食品', 9))],
  21: [
    slide('短视频好物', '看得见的真实 分享更放心', 'clapper-board', 260, routes.videos),
    slide('达人都在推', '跟着会买的人买', 'sparkles', 330, routes.talents),
  ],
  31: [slide('整点补券提醒', '线报会过期 看到就下手', 'high-voltage', 44, routes.largeCoupons)],
  32: [slide('京东自营专场', '次日达 正品有保障', 'delivery-truck', 356, home('jd'))],
}

/** The tabs of share material. `school` and `material` are pages of their own kind. */
design('circle', () => [
  {
    moduleName: 'Circle',
    private: { advert, cardType: 1, radius: ['topl', 'topr', 'bottomr', 'bottoml'], imgh: 2.4, margin_top: 20 },
    dataset: [
      ...circles.map(({ id, name }) => ({ id, name })),
      { id: 'material', name: '宣传素材' },
      { id: 'school', name: '商学院' },
    ],
  },
])
