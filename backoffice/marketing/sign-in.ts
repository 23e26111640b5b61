import type { User } from '../accounts/users.ts'
import { minutesEast } from '../core/calendar.ts'
import { periods } from '../core/periods.ts'
import { tasksOfSignIn } from './sign-in-tasks.ts'
import { endpoints, forUser, ok, refuse, type UserCall } from '../endpoints.ts'
import { slice, type Office } from '../office.ts'
import { own } from '../own.ts'
import { book } from '../trade/books.ts'

/** The points for each day, the factor for watching a video, and the points for a second video. */
export const rewards = { day: 10, multiple: 2, video: 20 }

/** The number of days in the strip that the app shows. */
const week = 7

interface SignIn {
  /** When the day of the last sign-in began, in seconds. */
  day: number
  /** Days in a row. */
  count: number
  isDoubled: boolean
  hasWatched: boolean
}

/** By uid. */
const signIns = slice('sign-ins', () => ({}) as Record<number, SignIn | undefined>)

const never: SignIn = { day: 0, count: 0, isDoubled: false, hasWatched: false }

/** A user's sign-in as of today. A left-out day sets the count back to 0. */
function signInToday(office: Office, user?: User) {
  const { today, yesterday } = periods(office)
  const last = (user && signIns(office)[user.uid]) ?? never
  const isSigned = last.day === today.from
  const count = isSigned || last.day === yesterday.from ? last.count : 0
  const inWeek = isSigned ? ((count - 1) % week) + 1 : count % week
  return { ...last, isSigned, count, inWeek }
}

function sign({ office, user }: UserCall) {
  const { isSigned, count } = signInToday(office, user)
  if (isSigned) return refuse('今日已签到')
  signIns(office)[user.uid] = { ...never, day: periods(office).today.from, count: count + 1 }
  book(office, user, { purse: 'points', amount: rewards.day, name: '每日签到' })
  return ok('', '签到成功')
}

const videos = {
  1: { part: 'isDoubled', amount: rewards.day * (rewards.multiple - 1), name: '签到翻倍' },
  2: { part: 'hasWatched', amount: rewards.video, name: '签到视频奖励' },
} as const

/** Pays the points for a video, once a day for each of the two. */
function watch({ office, user, fields: { type } }: UserCall) {
  const today = signIns(office)[user.uid]
  const video = own(videos, type)
  if (!video || !today || !signInToday(office, user).isSigned) return refuse('请先签到')
  const { part, amount, name } = video
  if (today[part]) return refuse('今日已领取')
  today[part] = true
  book(office, user, { purse: 'points', amount, name })
  return ok('')
}

const midnight = (today: number, days: number) => {
  const date = new Date(today * 1000)
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() + days).getTime() / 1000
}

const days = Array.from({ length: week }, (_, day) => day)

/** Two screens show the same sign-in, with different calls. */
export const signInPoints = endpoints({
  'user_sign/signScore': ({ office, user }) => {
    if (!user) return ok({ status: 0 })
    const { isSigned, count, inWeek } = signInToday(office, user)
    return ok({
      status: 1,
      issign: isSigned,
      countday: count,
      list: days.map((day) => (day < inWeek ? rewards.day : 0)),
      score: rewards.day,
      multiple: rewards.multiple,
      watch: rewards.video,
    })
  },
  'user_sign/signinNew': forUser(sign),
  'user_sign/videoScore': forUser(watch),

  'user_sign/index': ({ office, user }) => {
    const { isSigned, count, inWeek } = signInToday(office, user)
    const { today } = periods(office)
    const first = isSigned ? 1 - inWeek : -inWeek
    return ok({
      countday: count,
      issign: isSigned,
      countsigninday: days.map((day) => ({ static: Number(day < inWeek), time: midnight(today.from, first + day) })),
      zone: minutesEast(today.from),
    })
  },
  'user_sign/signin': forUser(sign),

  'daily_task/index': (call) => ok({ apitype: 'tb', sign_jiang: rewards.day, ...tasksOfSignIn(call) }),
})
