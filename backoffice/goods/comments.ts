import type { Goods, Picture } from './catalogue.ts'
import { openingDay } from '../core/opening.ts'
import { dice, type Dice } from '../core/random.ts'
import type { Office } from '../office.ts'

/** A buyer's comment on the goods' platform. */
export interface Comment {
  username: string
  avatar: Picture
  content: string
  pictures: Picture[]
  /** The variant that was bought. */
  variant: string
  /** So many hours before the day on which the office opened. */
  hoursAgo: number
  tags: string[]
}

/** Comments on the delivery of parcels, by tag. */
export const aboutParcels: Record<string, string[]> = {
  物流快: ['昨天下单今天就到了。', '发货很快，快递送上门。', '包装严实，一点没压坏。'],
  服务态度好: ['客服很耐心，问什么都回。', '少发了一件，联系客服马上补了。', '还送了小礼物，惊喜。'],
}

const nameStarts = [...'小阿晴林陈安暖星月云南木果夏橙Lkt']
const nameEnds = [...'鱼妈子宝儿瓜吖糖喵8君酱9爱家']
const animals = 'panda fox koala hatching-chick penguin rabbit-face hamster tiger-face otter owl'.split(' ')

/** The material for comments: sentences by tag, the variants that can be bought, and pictures. */
interface Praised {
  praise: Record<string, string[]>
  variants: string[]
  pictures: Picture[]
}

function comment({ praise, variants, pictures }: Praised, roll: Dice): Comment {
  const tags = roll.some(Object.keys(praise), roll.between(1, 2))
  return {
    username: `${roll.pick(nameStarts)}***${roll.pick(nameEnds)}`,
    avatar: { icon: roll.pick(animals), hue: roll.between(0, 359) },
    content: tags.map((tag) => roll.pick(praise[tag])).join(''),
    pictures: roll.chance(0.5) ? roll.some(pictures, roll.between(1, pictures.length)) : [],
    variant: variants.length ? roll.pick(variants) : '',
    hoursAgo: 24 * roll.skewed(1, 240) - 8 - 15 * roll.next(),
    tags,
  }
}

/** Comments that follow from `seed`, the newest first. Some goods have none. */
export function commentsAbout(seed: string, praised: Praised): Comment[] {
  const roll = dice(`comments ${seed}`)
  const count = roll.chance(0.06) ? 0 : roll.between(3, 16)
  return Array.from({ length: count }, () => comment(praised, roll)).sort((one, other) => one.hoursAgo - other.hoursAgo)
}

export const commentsOn = ({ type, id, category: { praise }, kind: { variants }, pictures }: Goods) =>
  commentsAbout(`${type} ${id}`, { praise: { ...praise, ...aboutParcels }, variants, pictures })

/** When a comment was written, in seconds. */
export const writtenAt = (office: Office, { hoursAgo }: Comment) => openingDay(office).at(-hoursAgo)

/** How many comments carry each tag, the most frequent first. */
export function tagsOf(comments: Comment[]): { name: string; num: number }[] {
  const counts = new Map<string, number>()
  for (const tag of comments.flatMap(({ tags }) => tags)) counts.set(tag, (counts.get(tag) ?? 0) + 1)
  return [...counts].map(([name, num]) => ({ name, num })).sort((one, other) => other.num - one.num)
}
