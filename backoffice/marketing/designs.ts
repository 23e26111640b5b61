/*
 * Registers three page designs: the task centre with two slides and the `tasks` icons, a goods
 * list for browsing, and meal offers with banners above goods. The icons come from the entries
 * registered under that name, so a new task entry needs no change here.
 */
import { bannerAddress } from '../core/addresses.ts'
import { design, entriesOf } from '../core/designs.ts'
import { banner, card, goodsList, heading, special } from '../shell/designs/parts.ts'
import { ownPage, routes } from '../shell/designs/routes.ts'

/**
 * Width divided by height of the slides. It sizes the drawn picture and is also sent to the app,
 * so both must use this one value: 1030 / 3.6 gives a height of 286.
 */
const imgh = 3.6

const slide = (title: string, subtitle: string, emoji: string, hue: number) =>
  bannerAddress({ title, subtitle, emoji, hue, width: 1030, height: Math.round(1030 / imgh) })

const scoreShop = ownPage('user/score-shop-win', 'score-shop')

design('taskCenter', () => [
  {
    moduleName: 'TaskCenter',
    private: { imgh, autoplay: 1, speed: 4, loop: 1, style: 'slide' },
    dataset: [
      { imgurl: slide('积分换好礼', '攒够就换，包邮到家', 'wrapped-gift', 18), route: scoreShop },
      { imgurl: slide('邀好友 赚积分', '把海报发给好友，就有积分', 'love-letter', 340), route: routes.invite },
    ],
    hot: entriesOf('tasks'),
  },
])

/** The goods that users look at for points. */
design('browseGoods', () => [goodsList(special('tb', 'guesslike'))])

/** The page with offers for meals. */
design('cashback', () => [
  banner(
    [
      {
        title: '外卖天天领红包',
        subtitle: '点餐前先领，下单还有返利',
        button: '去点餐',
        emoji: 'takeout-box',
        hue: 28,
        route: routes.takeaway,
      },
      {
        title: '到店吃更省',
        subtitle: '附近好店五折起',
        button: '去看看',
        emoji: 'steaming-bowl',
        hue: 10,
        route: routes.localLife,
      },
    ],
    card(),
    { imgh: 2 },
  ),
  heading('下饭好物', 'pot-of-food'),
  goodsList(special('tb', 'preferential', { cid: '9' })),
])
