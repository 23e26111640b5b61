import type { Goods, Picture } from './catalogue.ts'
import { dice, type Dice } from './random.ts'

/** What a buyer wrote on the goods' platform. */
export interface Comment {
  username: string
  avatar: Picture
  content: string
  pictures: Picture[]
  /** The variant that was bought. */
  variant: string
  daysAgo: number
  tags: string[]
}

const aboutTheShop: Record<string, string[]> = {
  物流快: ['昨天下单今天就到了。', '发货很快，快递送上门。', '包装严实，一点没压坏。'],
  服务态度好: ['客服很耐心，问什么都回。', '少发了一件，联系客服马上补了。', '还送了小礼物，惊喜。'],
}

const nameStarts = [...'小阿晴林陈安暖星月云南木果夏橙Lkt']
const nameEnds = [...'鱼妈子宝儿瓜吖糖喵8君酱9爱家']
const animals = 'panda fox koala hatching-chick penguin rabbit-face hamster tiger-face otter owl'.split(' ')

function comment({ category, kind, pictures }: Goods, roll: Dice): Comment {
  const sayings = { ...category.praise, ...aboutTheShop }
  const tags = roll.some(Object.keys(sayings), roll.between(1, 2))
  return {
    username: `${roll.pick(nameStarts)}***${roll.pick(nameEnds)}`,
    avatar: { icon: roll.pick(animals), hue: roll.between(0, 359) },
    content: tags.map((tag) => roll.pick(sayings[tag])).join(''),
    pictures: roll.chance(0.5) ? roll.some(pictures, roll.between(1, pictures.length)) : [],
    variant: roll.pick(kind.variants),
    daysAgo: roll.skewed(1, 240),
    tags,
  }
}

/** The comments on goods, the newest first; some have none. */
export function commentsOn(goods: Goods): Comment[] {
  const roll = dice(`comments ${goods.type} ${goods.id}`)
  const count = roll.chance(0.06) ? 0 : roll.between(3, 16)
  return Array.from({ length: count }, () => comment(goods, roll)).sort((one, other) => one.daysAgo - other.daysAgo)
}

/** How many comments carry each tag, the most frequent first. */
export function tagsOf(comments: Comment[]): { name: string; num: number }[] {
  const counts = new Map<string, number>()
  for (const tag of comments.flatMap(({ tags }) => tags)) counts.set(tag, (counts.get(tag) ?? 0) + 1)
  return [...counts].map(([name, num]) => ({ name, num })).sort((one, other) => other.num - one.num)
}
