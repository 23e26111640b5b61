import { avatarAddress, bannerAddress } from '../core/addresses.ts'
import { dayAfter } from '../core/calendar.ts'
import { openingDay } from '../core/opening.ts'
import { endpoints, ok, refuse, type Call } from '../endpoints.ts'
import { goodsOn, type Goods } from '../goods/catalogue.ts'
import { page } from '../core/paging.ts'
import { card, pictureAddress } from '../goods/records.ts'
import { slice } from '../office.ts'
import { talents, themes } from './themes.ts'

/** How often each article was read on this server, by its id. Other members come on top. */
const reads = slice('articleReads', () => ({}) as Record<number, number>)

const ofEachKind = 2

/** What each article mentions: the most wanted goods of every kind. */
const mentioned: Goods[][] = themes.map(({ kinds }) =>
  kinds.split(' ').flatMap((name) =>
    goodsOn('tb')
      .filter(({ kind }) => kind.name === name)
      .slice(0, ofEachKind),
  ),
)

const describe = (call: Call, goods: Goods) =>
  `<p><b>${goods.shortTitle}</b></p><p>${goods.intro}</p><p><img src="${pictureAddress(call, goods.pictures[0])}"></p>`

function article(call: Call, place: number) {
  const { office } = call
  const { talent, short, title, opening, closing } = themes[place]
  const { name, emoji, hue } = talents[talent]
  const id = place + 1
  const time = dayAfter(openingDay(office), (place - themes.length) * 3).at(19.5)
  const others = Math.round((office.seconds() - time) / 300)
  const picture = { title: short, emoji: mentioned[place][0]?.pictures[0].icon ?? emoji, hue }
  return {
    id,
    name: title,
    shorttitle: short,
    image: bannerAddress({ ...picture, width: 900, height: 450 }),
    article_banner: bannerAddress({ ...picture, subtitle: title, width: 990, height: 450 }),
    itemnum: mentioned[place].length,
    article: [`<p>${opening}</p>`, ...mentioned[place].map((goods) => describe(call, goods)), `<p>${closing}</p>`].join(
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

const latestFirst = themes.map((_, place) => place).reverse()

/** The articles of one talent, or of all. */
const by = (talent: number) => latestFirst.filter((place) => !talent || themes[place].talent === talent - 1)

const mostFeatured = 4
const mostRelated = 4

/** Those that mention the most goods make the best entrance. */
const featured = (places: number[]) =>
  places.toSorted((one, other) => mentioned[other].length - mentioned[one].length).slice(0, mostFeatured)

/** Those of the same talent come first. */
function related(place: number) {
  const isAlike = (other: number) => Number(themes[other].talent === themes[place].talent)
  return latestFirst
    .filter((other) => other !== place)
    .sort((one, other) => isAlike(other) - isAlike(one))
    .slice(0, mostRelated)
}

/** Articles about goods, written by members who know them. */
export const talentArticles = endpoints({
  'expert/catelist': () => ok(Object.fromEntries(talents.map(({ category }, place) => [place + 1, category]))),

  'expert/index': (call) => {
    const places = by(Number(call.fields.cid) || 0)
    const reply = page(places, call.fields, 10, (place) => article(call, place))
    if (reply.code !== 1) return reply
    return ok({ clickdata: reply.data, topdata: featured(places).map((place) => article(call, place)) })
  },

  'expert/author': (call) => {
    const places = by(Number(call.fields.id) || -1)
    const reply = page(places, call.fields, 10, (place) => article(call, place))
    return reply.code === 1 ? ok({ list: reply.data, total: places.length }) : reply
  },

  'expert/details': (call) => {
    const place = Number(call.fields.id) - 1
    if (!themes[place]) return refuse('文章已下架')
    const read = reads(call.office)
    read[place + 1] = (read[place + 1] ?? 0) + 1
    return ok({
      ...article(call, place),
      items: mentioned[place].map((goods) => card(call, goods)),
      newdata: related(place).map((other) => article(call, other)),
    })
  },
})
