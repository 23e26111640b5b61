/*
 * Works out the news for everybody: hot goods for each day, notices and activities for each
 * Thursday. `newsOf` takes the days of the recent past, turns them into `News` by kind, and lets
 * `published` drop what is still ahead. The choice depends on the day's number and the lists
 * alone, so repeated calls agree with each other.
 */
import { absolute, iconAddress } from '../core/addresses.ts'
import { lastDays, type Day } from '../core/calendar.ts'
import type { Call } from '../endpoints.ts'
import { catalogue, finalPrice, isBargain } from '../goods/catalogue.ts'
import { dice } from '../core/random.ts'
import { pictureAddress } from '../goods/records.ts'
import { yuan } from '../money.ts'
import type { Office } from '../office.ts'
import { activityTabs, type Activity } from './activities.ts'
import type { MessageKind } from './inbox.ts'
import { notices, type Notice } from './notices.ts'

/** A message to everybody. It is computed from the date, so nothing of it is stored. */
export interface News {
  /** Seconds. */
  time: number
  title: string
  /**
   * A function, because addresses and the user's id in the reply depend on who calls and from
   * which site.
   */
  record: (call: Call) => Record<string, unknown>
}

/**
 * The ampersand has to be replaced first. Otherwise "<" would become "&lt;" and then "&amp;lt;".
 */
const escaped = (markup: string) => markup.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;')

/** The number of the week that a day belongs to. */
const week = ({ number }: Day) => Math.floor(number / 7)

/**
 * Starts again at the end of the list: with 4 entries, turn 9 gives the entry at index 1. The list
 * must not be empty, and a change of its length also changes what past weeks show.
 */
const inTurn = <T>(list: readonly T[], turn: number) => list[turn % list.length]

const bargains = catalogue.filter((goods) => goods.type === 'tb' && isBargain(goods)).slice(0, 500)

/** One bargain each morning. */
const hotGoods = (day: Day): News => {
  // The day's number seeds the dice, so a day keeps its goods as long as `bargains` stays the
  // same. In the text below, 9999 sold stays as it is, while 12345 becomes "1.2万".
  const goods = dice(`hot goods ${day.number}`).pick(bargains)
  const price = yuan(finalPrice(goods))
  const sold = goods.volume < 10_000 ? goods.volume : `${(goods.volume / 10_000).toFixed(1)}万`
  const title = `${goods.shortTitle} 券后${price}元`
  return {
    time: day.at(10),
    title,
    record: (call) => ({
      title,
      intro: `${goods.intro}原价${yuan(goods.price)}元，领${yuan(goods.coupon)}元券后到手${price}元，已售${sold}件，分享给好友还能赚佣金`,
      image: pictureAddress(call, goods.pictures[0]),
      goodsType: goods.type,
      pushId: goods.id,
    }),
  }
}

const notice = (day: Day, { title, icon, text }: Notice): News => ({
  time: day.at(16),
  title,
  record: ({ siteUrl }) => ({
    title,
    img: absolute(siteUrl, iconAddress(icon)),
    intro: escaped(text.map((paragraph) => `<p>${paragraph}</p>`).join('')),
  }),
})

const activity = (day: Day, { title, image, route, share }: Activity): News => ({
  time: day.at(9),
  title,
  // `content` is JSON text. An activity without `route` or `share` lacks that key altogether, and
  // for guests the address ends in an empty `from`.
  record: (call) => ({
    title,
    image: absolute(call.siteUrl, image),
    content: JSON.stringify({
      ...(route && { content: route }),
      ...(share && { share: `${call.siteUrl}partners/${share}?from=${call.user?.uid ?? ''}` }),
    }),
  }),
})

const thursday = 4

/** The news of a kind, the latest first. `tab` limits activities to one tab. */
export function newsOf(office: Office, kind: MessageKind, tab?: string): News[] {
  if (kind === 1) return published(office, lastDays(office, 45).map(hotGoods))
  // Successive Thursdays have successive week numbers, so `inTurn` moves on by one entry each
  // week.
  const weeks = lastDays(office, 180).filter(({ weekday }) => weekday === thursday)
  if (kind === 2)
    return published(
      office,
      weeks.map((day) => notice(day, inTurn(notices, week(day)))),
    )
  if (kind !== 8) return []
  // Without a tab, each week brings one activity for every tab. An unknown tab gives an empty
  // list.
  const tabs = tab ? activityTabs.filter(({ key }) => key === tab) : activityTabs
  return published(
    office,
    weeks.flatMap((day) => tabs.map((one) => activity(day, inTurn(one.activities, week(day))))),
  )
}

/**
 * Hides today's news until its hour: at 9:30 on a Thursday the activities of 9:00 are out, but the
 * hot goods of 10:00 are not.
 */
const published = (office: Office, news: News[]) => news.filter(({ time }) => time <= office.seconds())
