import type { Picture } from '../goods/catalogue.ts'
import { dice } from '../core/random.ts'
import type { Described } from '../goods/sheets.ts'
import { categories } from '../goods/tables/index.ts'

/** Goods that members can get for points. */
export interface PointsGoods extends Described {
  id: string
  title: string
  intro: string
  /** Points for one piece. */
  score: number
  /** How many pieces there are altogether. */
  count: number
  /** How many of them were gone before the first day. */
  gone: number
  /** The hour from which the goods are offered each day. Without it they are always offered. */
  from?: number
  hasVideo: boolean
  pictures: Picture[]
}

/** Sort, pack, points, pieces and, for the offers of the day, the hour at which they begin. */
const offers = `
  中性笔 | 10支 | 60 | 20000
  抽纸 | 24包 | 880 | 3000
  挂耳咖啡 | 10包 | 260 | 5000
  垃圾袋 | 5卷 | 98 | 12000
  快充充电器 | 单头 | 1280 | 800
  手机壳 | 透明 | 150 | 6000
  毛绒小熊 | 40厘米 | 990 | 500 | 10
  每日坚果 | 30包 | 1680 | 1200
  中筒袜 | 5双装 | 420 | 4000
  曲奇饼干 | 原味 | 320 | 2500
  香薰蜡烛 | 白茶 | 680 | 900
  绿萝盆栽 | 小盆 | 199 | 1500
  无线鼠标 | 奶绿 | 1880 | 600
  笔记本 | 4本装 | 180 | 8000
  电动牙刷 | 樱花粉 | 3600 | 300
  美妆蛋 | 3个装 | 120 | 4000
  香皂 | 3块装 | 240 | 3000
  五常大米 | 5斤 | 1480 | 1000 | 20
  剪刀 | 大号 | 88 | 5000
  藤编收纳筐 | 小号 | 460 | 700
  LED护眼台灯 | 白色 | 2980 | 200
  水果软糖 | 混合口味 | 138 | 3500
  螺蛳粉 | 3包 | 520 | 1800
  瑜伽垫 | 8mm | 1580 | 400
  棒球帽 | 米白 | 780 | 600
  手帐本 | 奶油 | 560 | 900
`

const shop = { name: '积分商城' }

const kinds = categories.flatMap((category) =>
  category.children.flatMap((subcategory) => subcategory.kinds.map((kind) => ({ category, kind }))),
)

function offered(line: string, index: number): PointsGoods {
  const [name, pack, score, count, from] = line.split('|').map((cell) => cell.trim())
  const { category, kind } = kinds.find(({ kind }) => kind.name === name)!
  const roll = dice(`points ${name}`)
  const boasts = kind.boasts.slice(0, 3)
  const hue = roll.between(0, 359)
  return {
    category,
    kind,
    boasts,
    shop,
    shortTitle: boasts[0] + name,
    id: String(601 + index),
    title: `${boasts.slice(0, 2).join('')}${name} ${pack}`,
    intro: `${boasts.join('，')}！${kind.uses[0]}${kind.uses[1] ?? ''}都合适`,
    pictures: boasts.map((_, turn) => ({ icon: kind.icons[turn % kind.icons.length], hue: (hue + turn * 80) % 360 })),
    score: Number(score),
    count: Number(count),
    // One kind of goods is sold out from the start.
    gone: name === '剪刀' ? Number(count) : Math.round(Number(count) * roll.between(8, 85) * 0.01),
    from: from ? Number(from) : undefined,
    hasVideo: index % 4 === 2,
  }
}

export const pointsGoods: readonly PointsGoods[] = offers.trim().split('\n').map(offered)

export const findPointsGoods = (id: string | undefined) => pointsGoods.find((goods) => goods.id === id)
