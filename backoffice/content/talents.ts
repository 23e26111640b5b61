/*
 * Builds the talents' articles from `themes.ts` and the goods catalogue, and serves them as lists,
 * by author and one by one. Which goods an article mentions is worked out once, when the module
 * loads; the texts, dates and reader counts are put together for each reply. Ids are indexes plus
 * 1, for talents and articles alike. Selecting and sorting is done on indexes, and `article` turns
 * them into replies last.
 */
import { avatarAddress, bannerAddress } from '../core/addresses.ts'
import { dayAfter } from '../core/calendar.ts'
import { openingDay } from '../core/opening.ts'
import { endpoints, ok, refuse, type Call } from '../endpoints.ts'
import { goodsOn, type Goods } from '../goods/catalogue.ts'
import { page } from '../core/paging.ts'
import { card, pictureAddress } from '../goods/records.ts'
import { slice } from '../office.ts'
import { talents, themes } from './themes.ts'

/** How often users have opened each article, by its id. `article` adds a number of invented readers. */
const reads = slice('articleReads', () => ({}) as Record<number, number>)

const ofEachKind = 2

/** The goods of each article: the hottest of each kind that it mentions. */
const mentioned: Goods[][] = themes.map(({ kinds }) =>
  kinds.split(' ').flatMap((name) =>
    goodsOn('tb')
      .filter(({ kind }) => kind.name === name)
      .slice(0, ofEachKind),
  ),
)

const describe = (call: Call, goods: Goods) =>
  `<p><b>${goods.shortTitle}</b></p><p>${goods.intro}</p><p><img src="${pictureAddress(call, goods.pictures[0])}"></p>`

function article(call: Call, index: number) {
  const { office } = call
  const { talent, short, title, opening, closing } = themes[index]
  const { name, emoji, hue } = talents[talent]
  const id = index + 1
  // With 13 themes, the last (index 12) is dated 3 days before the opening day and the first 39
  // days before.
  const time = dayAfter(openingDay(office), (index - themes.length) * 3).at(19.5)
  // One invented reader every 300 seconds: 864 after three days, which gives 72 for `followtimes`.
  const others = Math.round((office.seconds() - time) / 300)
  // Shows the first of the mentioned goods, or the author's emoji if none matched.
  const picture = { title: short, emoji: mentioned[index][0]?.pictures[0].icon ?? emoji, hue }
  return {
    id,
    name: title,
    shorttitle: short,
    image: bannerAddress({ ...picture, width: 900, height: 450 }),
    article_banner: bannerAddress({ ...picture, subtitle: title, width: 990, height: 450 }),
    itemnum: mentioned[index].length,
    article: [`<p>${opening}</p>`, ...mentioned[index].map((goods) => describe(call, goods)), `<p>${closing}</p>`].join(
      '',
    ),
    readtimes: others + (reads(office)[id] ?? 0),
    followtimes: Math.round(others / 12),
    talent_id: talent + 1,
    talent_name: name,
    head_img: avatarAddress(emoji, hue),
    checktime: time,
  }
}

const latestFirst = themes.map((_, index) => index).reverse()

/** The articles of a talent, by the talent's id. 0 stands for all talents. */
const articlesBy = (talent: number) => latestFirst.filter((index) => !talent || themes[index].talent === talent - 1)

const mostFeatured = 4
const mostRelated = 4

/** The articles for the top of the page: those with the most goods. */
const featured = (indexes: number[]) =>
  indexes.toSorted((one, other) => mentioned[other].length - mentioned[one].length).slice(0, mostFeatured)

/** Articles to read next. Those of the same talent come first. */
function related(index: number) {
  // 0 for the same author, 1 for others. The sort is stable, so both groups stay latest first: for
  // index 12 it gives 11, 7 and 3 by the same author, then 10.
  const rank = (other: number) => Number(themes[other].talent !== themes[index].talent)
  return latestFirst
    .filter((other) => other !== index)
    .sort((one, other) => rank(one) - rank(other))
    .slice(0, mostRelated)
}

/** Articles about goods, written by members who know them. */
export const talentArticles = endpoints({
  'expert/catelist': () => ok(Object.fromEntries(talents.map(({ category }, index) => [index + 1, category]))),

  'expert/index': (call) => {
    // A missing or unreadable `cid` becomes 0, which selects all talents.
    const indexes = articlesBy(Number(call.fields.cid) || 0)
    const reply = page(indexes, call.fields, 10, (index) => article(call, index))
    if (reply.code !== 1) return reply
    // `topdata` is chosen from all matching articles, not from the current page, so turning pages
    // doesn't change the choice.
    return ok({ clickdata: reply.data, topdata: featured(indexes).map((index) => article(call, index)) })
  },

  'expert/author': (call) => {
    // Here a missing id becomes -1, which matches no talent, because 0 would list everybody's
    // articles.
    const indexes = articlesBy(Number(call.fields.id) || -1)
    const reply = page(indexes, call.fields, 10, (index) => article(call, index))
    return reply.code === 1 ? ok({ list: reply.data, total: indexes.length }) : reply
  },

  'expert/details': (call) => {
    const index = Number(call.fields.id) - 1
    if (!themes[index]) return refuse('文章已下架')
    const read = reads(call.office)
    read[index + 1] = (read[index + 1] ?? 0) + 1
    return ok({
      ...article(call, index),
      items: mentioned[index].map((goods) => card(call, goods)),
      newdata: related(index).map((other) => article(call, other)),
    })
  },
})
