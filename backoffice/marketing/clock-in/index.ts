import { masked, userByUid } from '../../accounts/users.ts'
import { absolute } from '../../core/addresses.ts'
import { dayAfter, dayAt, minutesEast } from '../../core/calendar.ts'
import { numbered } from '../../core/numbered.ts'
import { endpoints, forUser, ok, refuse, type Call, type UserCall } from '../../endpoints.ts'
import { page } from '../../core/paging.ts'
import { yuan } from '../../money.ts'
import { till } from '../../trade/till.ts'
import {
  challenge,
  clockInFor,
  entriesFor,
  entriesOf,
  participantsOn,
  pool,
  prizeFor,
  punctual,
  signUp,
  steadiest,
  type Participant,
} from './challenge.ts'

const rules = numbered(
  '每天0点至24点可报名次日早起打卡，报名后不可取消。',
  '次日在打卡时间内完成打卡即为成功，逾期未打卡视为失败。',
  '打卡时间结束后，当日全部报名金额由成功打卡的用户按份数瓜分，奖金自动发放到余额。',
)

const today = ({ office }: Pick<Call, 'office'>) => dayAt(office.seconds())

const window = ({ office }: Pick<Call, 'office'>, day = today({ office })) => {
  const { opens, closes } = challenge(office)
  return { begin: day.at(opens), end: day.at(closes) }
}

/** The user's sign-ups for today, or for so many days later. */
const ownFor = ({ office, user }: Pick<Call, 'office' | 'user'>, days = 0) =>
  user ? entriesFor(office, user, dayAfter(today({ office }), days)) : []

function person({ office, siteUrl }: Call, uid: number) {
  const user = userByUid(office, uid)
  return user && { user_img: absolute(siteUrl, user.avatar), name: masked(user.username) }
}

/** The participants whom the page names: the one with the highest prize, the earliest, and the one with the most days. */
function stars(call: Call, all: Participant[]) {
  const { office } = call
  const early = punctual(all).sort((one, other) => one.clocked! - other.clocked!)[0]
  if (!early) return {}
  const steady = steadiest(office, today(call))!
  const prizes = punctual(all).map((one) => ({ uid: one.uid, prize: prizeFor(all, one) }))
  const lucky = prizes.reduce((best, one) => (one.prize > best.prize ? one : best))
  const isOver = office.seconds() >= window(call).end
  return {
    shouqi: isOver ? { ...person(call, lucky.uid), fenc_price: yuan(lucky.prize) } : undefined,
    zaori: { ...person(call, early.uid), finally_time: early.clocked },
    yili: { ...person(call, steady.uid), nclock_num: steady.days },
  }
}

function objection(call: UserCall): string | undefined {
  const entries = ownFor(call)
  const { begin, end } = window(call)
  const now = call.office.seconds()
  if (!entries.length) return '您未参与今日打卡'
  if (now < begin) return '未到打卡时间'
  if (now >= end) return '打卡时间已过'
  if (entries.every(({ signUp }) => signUp.clocked)) return '今日已打卡'
}

const sale = till(signUp, (call) => {
  const { price, most } = challenge(call.office)
  const count = Number(call.fields.num)
  if (!Number.isInteger(count) || count < 1 || count > most) return `请购买1至${most}份`
  if (ownFor(call, 1).length) return '您已报名明天的挑战'
  return { title: `早起打卡${count}份`, price: count * price, data: {} }
})

/** The early-rising challenge. Users pay to take part, and those who clock in share all payments. */
export const clockIn = endpoints({
  'daily_clock/index'(call) {
    const { office, user } = call
    const { begin, end } = window(call)
    const tomorrow = dayAfter(today(call))
    const [now, next] = [participantsOn(office, today(call)), participantsOn(office, tomorrow)]
    const early = punctual(now).length
    const own = ownFor(call)
    const isOpen = own.some(({ signUp }) => !signUp.clocked)
    return ok({
      gfprice: yuan(pool(next)),
      bmnum: new Set(next.map(({ uid }) => uid)).size,
      clockwin_num: user ? new Set(succeeded(call as UserCall)).size : 0,
      content: rules,
      win_num: early,
      failed_num: office.seconds() >= end ? now.length - early : 0,
      time: [begin, end, tomorrow.at(0)],
      zone: minutesEast(begin),
      statusa: isOpen ? '0' : own.length ? '1' : '3',
      status: ownFor(call, 1).length ? '0' : '3',
      ...stars(call, now),
    })
  },

  'daily_clock/mainlist'(call) {
    const { price, offered, takesBalance } = challenge(call.office)
    const { begin, end } = window(call, dayAfter(today(call)))
    const [one, two, three, four] = offered
    return ok({
      applybegin_time: begin,
      applyend_time: end,
      one,
      two,
      three,
      four,
      price: yuan(price),
      clock_pay: takesBalance ? 1 : 0,
    })
  },

  /** Tells whether the prizes of today have been paid. That happens by itself. */
  'daily_clock/Lottery': (call) =>
    call.office.seconds() >= window(call).end ? ok('', '今日奖金已瓜分') : refuse('未到开奖时间'),

  'daily_clock/alipay': sale.alipay,
  'daily_clock/wxpay': sale.wechat,
  'daily_clock/balance': sale.balance,

  'daily_clock/clockhold': forUser((call) => {
    const problem = objection(call)
    if (problem) return refuse(problem)
    clockInFor(call.office, call.user)
    return ok('', '打卡成功')
  }),

  'daily_clock/recordlist': forUser((call) => {
    const { office, user, fields } = call
    const entries = entriesOf(office, user).reverse()
    const { begin, end } = window(call)
    const reply = page(entries, fields, 20, ({ order, day, signUp }) => ({
      create_time: order.since.open,
      price: yuan(order.sum.goods),
      status: signUp.clocked ? 1 : office.seconds() < window(call, day).end ? 0 : 2,
      finally_time: signUp.clocked ?? 0,
    }))
    if (reply.code !== 1) return reply
    return ok({
      price: yuan(entries.reduce((sum, { order }) => sum + order.sum.goods, 0)),
      clock_price: yuan(entries.reduce((sum, { signUp }) => sum + (signUp.prize ?? 0), 0)),
      play: new Set(entries.map(({ day }) => day.number)).size,
      success: new Set(succeeded(call)).size,
      begintime: begin,
      endtime: end,
      list: reply.data,
      time: office.seconds(),
      zone: minutesEast(office.seconds()),
    })
  }),
})

/** The days on which a user clocked in. */
function succeeded({ office, user }: UserCall) {
  return entriesOf(office, user)
    .filter(({ signUp }) => signUp.clocked)
    .map(({ day }) => day.number)
}
