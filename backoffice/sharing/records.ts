/*
 * Turns a computed or kept post into the record that the app receives. `postRecord` chooses the
 * form by the shelf: with a voice, the post becomes a material post about its first goods,
 * otherwise a report with a line for each offer. Whatever looks random, such as author, counters
 * and headings, is drawn from dice seeded with the post's number, so nothing of it needs to be
 * stored. Only the saves in plants.ts add real numbers to the invented ones.
 */
import { absolute, avatarAddress } from '../core/addresses.ts'
import { day } from '../core/calendar.ts'
import type { Call } from '../endpoints.ts'
import { finalPrice, type Goods } from '../goods/catalogue.ts'
import { platforms } from '../goods/platforms.ts'
import { dice, type Dice } from '../core/random.ts'
import { card, pictureAddress, supplierOf } from '../goods/records.ts'
import { sheetAddress, sheetNames } from '../goods/sheets.ts'
import { videoAddress } from '../goods/videos.ts'
import { yuan } from '../money.ts'
import { comment } from './copywriting.ts'
import { isPlanted, plantCount } from './plants.ts'
import { textOf, type Post } from './posts.ts'

/** The authors of the posts. The first one is the operator: the app itself has its name and picture. */
const posters: [name: string, animal: string, hue: number][] = [
  ['', '', 0],
  ['选品官阿柚', 'rabbit-face', 28],
  ['省钱掌柜老周', 'bear', 210],
  ['木木的种草笔记', 'koala', 150],
  ['会过日子的七七', 'hamster', 340],
  ['线下逛不起的小李', 'penguin', 195],
  ['桃子今天买什么', 'hatching-chick', 12],
]

/** How much of a total is reached at an age in seconds. Most of it comes within a day. */
const reachedBy = (total: number, age: number) => Math.round(total * (1 - Math.exp((-3 * age) / day)))

/** Pictures of the goods. Long posts also have the sheets from the goods page. */
function picturesOf(call: Call, goods: Goods, roll: Dice): string[] {
  const pictures = goods.pictures.map((picture) => pictureAddress(call, picture))
  const sheets = sheetNames.map((name) => sheetAddress(call, goods, name))
  // The goods' own pictures come first, so sheets only fill up what is left of the drawn count.
  // With 4 pictures, a draw of 3 shows no sheet and a draw of 6 adds up to two.
  return [...pictures, ...sheets].slice(0, roll.pick([1, 2, 3, 3, 4, 6, 9]))
}

/** A post about one goods. */
export function materialPost(call: Call, post: Post) {
  const { office, user, siteUrl } = call
  const { id, shelf, time } = post
  const [goods] = post.goods
  // All later draws for this post share these dice, and their order matters: a draw inserted or
  // moved here changes the author, counters or pictures of existing posts.
  const roll = dice(`looks ${id}`)
  // The operator's entry has an empty animal, so the avatar below stays an empty string instead of
  // an address.
  const [name, animal, hue] = roll.pick(posters)
  // Drives both counters through `reachedBy`: a total of 1000 shows 0 when the post comes out and
  // 950 after one day.
  const age = office.seconds() - time
  const hasVideo = goods.hasVideo && (shelf.id === 21 || roll.chance(0.3))
  const { title, img, discount_price, coupon_price, commission } = card(call, goods)
  return {
    id,
    group_id: '',
    name,
    avatar: animal && absolute(siteUrl, avatarAddress(animal, hue)),
    create_time: time,
    copywriting: textOf(post),
    comment: goods.type === 'tb' ? comment(goods, roll) : '',
    isatt: isPlanted(office, user, id) ? 1 : 0,
    species_num: reachedBy(roll.skewed(20, 30_000), age) + plantCount(office, id),
    share_num: reachedBy(roll.skewed(50, 60_000), age),
    shop_type: goods.letter,
    goods_id: goods.id,
    title,
    img,
    discount_price,
    coupon_price,
    commission,
    goods_image: picturesOf(call, goods, roll),
    video_url: hasVideo ? videoAddress(call, goods) : '',
    video_img: hasVideo ? pictureAddress(call, goods.pictures[0]) : '',
    goods_ids: [],
    content: [],
  }
}

/**
 * One sign for each goods in a report. `goodsFor` gives at most five, the first and up to four
 * alike, so a higher limit there needs more signs here.
 */
const numbers = [...'①②③④⑤']

const reportTitles = [
  '★ {platform}{category}囤货清单，券都找好了：',
  '★ 刚刚蹲到的{platform}好价，手慢无：',
  '今天的{category}作业，照着抄就行：',
  '★ {platform}补券了！先领券再下单：',
]

const cheaper = (goods: Goods) => `原价${yuan(goods.price)}，券后<b>${yuan(finalPrice(goods))}元</b>`

/** A post that lists offers, a line for each. */
function lineReport(call: Call, { id, goods, time }: Post) {
  // The first goods gives the heading its platform and category. `goodsFor` only adds goods of the
  // same category.
  const [{ letter, type, category, shop }] = goods
  const roll = dice(`report ${id}`)
  const words: Record<string, string> = { platform: platforms[letter].name, category: category.name }
  // A placeholder must be a key of `words`; for another one, the word "undefined" would appear in
  // the heading.
  const heading = roll.pick(reportTitles).replace(/\{(\w+)\}/g, (_, word) => words[word])
  const line = (text: string, goods?: Goods) => ({
    text,
    id: goods?.id ?? '',
    supplierId: goods ? supplierOf(goods) : '',
  })
  // A single offer needs no heading and names its shop instead. With several, the heading takes
  // the first place, so the line of `goods[0]` is `content[1]`, while `goods_ids` and `img` start
  // with the goods at 0.
  const content =
    goods.length === 1
      ? [line(`【${shop.name}】${goods[0].title}<br>${cheaper(goods[0])}，${goods[0].boasts.join('、')}`, goods[0])]
      : [
          line(heading),
          ...goods.map((one, index) => line(`<br>${numbers[index]} ${one.shortTitle} ${cheaper(one)}`, one)),
        ]
  return {
    id,
    group_id: `report-${id}`,
    create_time: time,
    shop_type: type,
    goods_ids: goods.map((one) => one.id),
    content,
    img: goods.map(({ pictures }) => pictureAddress(call, pictures[0])),
  }
}

/** A post as the circles, the collection and the search show it. */
export const postRecord = (call: Call, post: Post) => (post.shelf.voice ? materialPost : lineReport)(call, post)
