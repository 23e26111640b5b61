import { catalogue, type Goods } from '../goods/catalogue.ts'
import type { Letter } from '../goods/platforms.ts'
import { dice } from '../core/random.ts'
import { isIn } from '../goods/search.ts'
import { voices, type Voice } from './voices.ts'

/** A list of posts on one subject. */
export interface Shelf {
  /** Two digits. */
  id: number
  name: string
  /** The goods that its posts are about, in this order. */
  goods: readonly Goods[]
  /** The style of its posts. Without one, posts are reports that only list offers. */
  voice?: Voice
}

/** A tab of share material, which is divided into shelves. */
export interface Circle {
  id: number
  name: string
  shelves: Shelf[]
}

const mostGoods = 400

/** Sorts goods so that one of each kind comes first, then a second one of each, and so on. */
function inTurn(goods: Goods[]): Goods[] {
  const shown = new Map<Goods['kind'], number>()
  const turns = new Map<Goods, number>()
  for (const one of goods) {
    const turn = shown.get(one.kind) ?? 0
    shown.set(one.kind, turn + 1)
    turns.set(one, turn)
  }
  return goods.toSorted((one, other) => turns.get(one)! - turns.get(other)!)
}

/** The goods of a shelf, in an order that depends on its id. */
function choose(id: number, isWanted: (goods: Goods) => boolean): Goods[] {
  const wanted = catalogue.filter((goods) => isWanted(goods)).slice(0, mostGoods)
  return inTurn(dice(`shelf ${id}`).some(wanted, wanted.length))
}

/** The platforms whose goods have posts. */
const letters: Letter[] = ['B', 'C', 'J', 'P']

const isInOne =
  (...ids: number[]) =>
  (goods: Goods) =>
    letters.includes(goods.letter) && (!ids.length || ids.some((category) => isIn(goods, category)))

const shelf = (id: number, name: string, voice: Voice, isWanted: (goods: Goods) => boolean): Shelf => ({
  id,
  name,
  voice,
  goods: choose(id, isWanted),
})

const reports = (id: number, name: string, ...wanted: Letter[]): Shelf => ({
  id,
  name,
  goods: choose(id, ({ letter, coupon }) => wanted.includes(letter) && coupon > 0),
})

export const circles: Circle[] = [
  {
    id: 1,
    name: '今日爆款',
    shelves: [
      shelf(11, '精选', voices.bargain, isInOne()),
      shelf(12, '美食', voices.food, isInOne(9)),
      shelf(13, '居家', voices.home, isInOne(10, 12)),
      shelf(14, '美妆', voices.beauty, isInOne(7)),
      shelf(15, '穿搭', voices.clothes, isInOne(1, 2, 4, 5, 6)),
      shelf(16, '母婴', voices.parents, isInOne(8)),
      shelf(17, '数码', voices.devices, isInOne(11)),
    ],
  },
  {
    id: 2,
    name: '好物种草',
    shelves: [
      shelf(21, '视频开箱', voices.unboxing, (goods) => goods.hasVideo),
      shelf(22, '学生党', voices.students, isInOne(14, 501, 502, 1103, 901)),
      shelf(23, '打工人', voices.office, isInOne(1104, 903, 1202, 1404, 402)),
      shelf(24, '铲屎官', voices.pets, isInOne(15)),
      shelf(25, '爱运动', voices.sports, isInOne(13, 401)),
    ],
  },
  {
    id: 3,
    name: '实时线报',
    shelves: [
      reports(31, '淘宝天猫', 'B', 'C'),
      reports(32, '京东', 'J'),
      reports(33, '拼多多', 'P'),
      reports(34, '唯品会', 'W'),
      reports(35, '苏宁', 'S'),
    ],
  },
]

/** The shelves of the older circle whose posts are about goods. */
export const classicShelves: Shelf[] = [
  shelf(61, '精选单品', voices.bargain, isInOne()),
  shelf(62, '吃货必囤', voices.food, isInOne(9)),
  shelf(63, '宝妈专区', voices.parents, isInOne(8)),
  shelf(64, '品质生活', voices.home, isInOne(10, 12)),
  shelf(65, '变美日记', voices.beauty, isInOne(7, 1)),
]

/** The selection library of the posting robot, by platform. */
export const robotShelves = {
  tb: shelf(71, '淘宝', voices.bargain, ({ type }) => type === 'tb'),
  jd: shelf(72, '京东', voices.bargain, ({ type }) => type === 'jd'),
  pdd: shelf(73, '拼多多', voices.bargain, ({ type }) => type === 'pdd'),
}

const all = [...circles.flatMap(({ shelves }) => shelves), ...classicShelves, ...Object.values(robotShelves)]

export const findShelf = (id: number) => all.find((shelf) => shelf.id === id)
