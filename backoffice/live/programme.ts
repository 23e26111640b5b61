import { bannerAddress } from '../core/addresses.ts'
import { dice } from '../goods/random.ts'
import { openingGoods } from '../mall/shelves.ts'

/** A live room that is on air around the clock, one broadcast after the other. */
export interface Show {
  anchor: string
  titles: string[]
  tag: number
  /** The shop whose goods are shown. */
  store: string
  emoji: string
  hue: number
  /** People whom nobody plays: who follow the anchor, and who are there at an ordinary hour. */
  followers: number
  crowd: number
}

const show = (line: string): Show => {
  const [anchor, tag, store, emoji, hue, followers, crowd, ...titles] = line.split(' ')
  return {
    ...{ anchor, store, emoji, titles },
    ...{ tag: Number(tag), hue: Number(hue), followers: Number(followers), crowd: Number(crowd) },
  }
}

export const programme = [
  '8001 5 606 pot-of-food 20 128600 8120 深夜零食铺 一口气吃遍坚果铺 早餐吃什么',
  '8002 7 608 headphone 210 86400 3260 数码开箱会 百元好物挑花眼 桌面焕新计划',
  '8003 1 602 dress 330 214300 12680 春夏穿搭一次讲清 小个子怎么穿 衣橱断舍离',
  '8004 6 607 couch-and-lamp 45 45200 1870 厨房小件大用处 收纳课开讲啦 新家好物清单',
  '8005 3 604 lipstick 350 97500 5430 素颜到约会十分钟 敏感肌怎么选 口红试色专场',
  '8006 4 605 teddy-bear 190 31800 960 新手妈妈不慌张 玩具测评日 辅食这样做',
  '8007 8 609 basketball 140 27600 1240 跟我一起动起来 装备不求贵 周末去野餐',
  '8008 5 601 teacup-without-handle 95 15300 640 一杯好茶慢慢讲 今年的新茶到了 老茶客专场',
].map(show)

export const showOf = (anchor: string) => programme.find((one) => one.anchor === anchor)

/** How long one broadcast is, in seconds. */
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
  const img = bannerAddress({ title: '', emoji: show.emoji, hue: show.hue, width: 540, height: 720 })
  return { anchor: show.anchor, title, img, tag: show.tag, goods, explained: goods[0], since, ends: since + length }
}
