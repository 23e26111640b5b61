import { studioAddress } from '../core/addresses.ts'
import { dice } from '../core/random.ts'
import { openingGoods } from '../wares/shelves.ts'

/** A live room that is on air around the clock, one broadcast after the other. */
export interface Show {
  anchor: string
  titles: string[]
  tag: number
  /** The shop whose goods are shown. */
  store: string
  /** The drawing of the anchor. */
  host: string
  /** The drawing of the subject. */
  emoji: string
  hue: number
  /** How many people follow the anchor. They have no accounts and are only counted. */
  followers: number
  /** How many people usually watch. They are only counted, too. */
  crowd: number
}

const show = (line: string): Show => {
  const [anchor, tag, store, host, emoji, hue, followers, crowd, ...titles] = line.split(' ')
  return {
    anchor,
    store,
    host,
    emoji,
    titles,
    tag: Number(tag),
    hue: Number(hue),
    followers: Number(followers),
    crowd: Number(crowd),
  }
}

export const programme = [
  '8001 5 606 woman-cook-light pot-of-food 20 128600 8120 深夜零食铺 一口气吃遍坚果铺 早餐吃什么',
  '8002 7 608 man-technologist-light headphone 210 86400 3260 数码开箱会 百元好物挑花眼 桌面焕新计划',
  '8003 1 602 woman-tipping-hand-light dress 330 214300 12680 春夏穿搭一次讲清 小个子怎么穿 衣橱断舍离',
  '8004 6 607 woman-office-worker-light couch-and-lamp 45 45200 1870 厨房小件大用处 收纳课开讲啦 新家好物清单',
  '8005 3 604 woman-artist-light lipstick 350 97500 5430 素颜到约会十分钟 敏感肌怎么选 口红试色专场',
  '8006 4 605 woman-raising-hand-light teddy-bear 190 31800 960 新手妈妈不慌张 玩具测评日 辅食这样做',
  '8007 8 609 man-raising-hand-light basketball 140 27600 1240 跟我一起动起来 装备不求贵 周末去野餐',
  '8008 5 601 woman-teacher-light teacup-without-handle 95 15300 640 一杯好茶慢慢讲 今年的新茶到了 老茶客专场',
  '8009 2 603 woman-detective-light handbag 275 73900 2380 断码捡漏专场 包包怎么搭 好鞋走不累',
].map(show)

export const showOf = (anchor: string) => programme.find((one) => one.anchor === anchor)

/** Shows have no camera. Their picture is the film about the explained goods. */
export const filmOf = (siteUrl: string, { anchor, explained }: { anchor: string; explained: string }) =>
  showOf(anchor) && `${siteUrl}pic/goods/video/mall/${explained}.webm`

/** The length of a broadcast, in seconds. */
const length = 6 * 60 * 60

const mostGoods = 8

/** The broadcast of a show that is on air at a moment in seconds. */
export function broadcastAt(show: Show, now: number) {
  const begins = dice(show.anchor).between(0, length - 1)
  const number = Math.floor((now - begins) / length)
  const roll = dice(`${show.anchor} ${number}`)
  const shelf = openingGoods.Z.filter(({ store, grants }) => store.id === show.store && !grants)
  const goods = roll.some(shelf, mostGoods).map(({ id }) => id)
  const since = begins + number * length
  const title = show.titles[((number % show.titles.length) + show.titles.length) % show.titles.length]
  return {
    anchor: show.anchor,
    title,
    img: studioAddress(show),
    tag: show.tag,
    goods,
    explained: goods[0],
    since,
    ends: since + length,
  }
}
