/*
 * Serves the coin wallet: its summary, transfers to and from the balance, and the income of a
 * month. Coins are a second purse in the same books, so holdings come from `balance`, and incomes
 * are the bills of that purse that `isRise` accepts. Amounts are cents inside and become yuan only
 * for the answer.
 */
import { takePayProof } from '../accounts/pay-password.ts'
import { dayAt, lastDays, type Day } from '../core/calendar.ts'
import { numbered } from '../core/numbered.ts'
import { escaped } from '../drawing/svg.ts'
import { confidential, endpoints, forUser, ok, refuse } from '../endpoints.ts'
import { pageWithin } from '../core/paging.ts'
import { isWithin } from '../core/periods.ts'
import { cents, yuan } from '../money.ts'
import { balance, billsOf } from '../trade/books.ts'
import { coinName, isPaid, isRise, moveToCoins, riseOn } from '../trade/coins.ts'
import type { Bill } from '../trade/state.ts'

const rules = escaped(
  numbered(
    '转入的金额按当日涨幅每天中午12点计算收益，收益自动转为虚拟币。',
    '12点前转入当天计算收益，12点后转入次日计算收益。',
    '虚拟币可随时转出到余额，转出后不再产生收益。',
  ),
)

const sum = (bills: Bill[]) => yuan(bills.reduce((all, { amount }) => all + amount, 0))

const incomeOn = (incomes: Bill[], { number }: Day) => sum(incomes.filter(({ time }) => dayAt(time).number === number))

/** How many days the coin wallet shows. */
const shownDays = 30

/** The coin wallet, in which users put a part of their balance to earn interest. */
export const coins = endpoints({
  /** The user's coins. */
  'block/index': forUser(({ office, user }) => ok(yuan(balance(office, user, 'coins')))),

  'block/conutMoney': forUser(({ office, user }) => {
    // The latest day comes first, so `rises[0]` is today's and `rises[1]` yesterday's. `data` is
    // reversed to run from the oldest day to today, with null for a day that isn't paid yet, as
    // distinct from 0 for a paid day without income. `toFixed` removes floating-point noise from
    // the sum.
    const days = lastDays(office, shownDays)
    const rises = days.map((day) => riseOn(day) / 100)
    const incomes = billsOf(office, user, 'coins').filter(isRise)
    const held = yuan(balance(office, user, 'coins'))
    return ok({
      title: coinName,
      total: held,
      yield: rises[0],
      preEarn: rises[1],
      set: Number(rises.reduce((all, one) => all + one).toFixed(4)),
      income: sum(incomes),
      money: held,
      user: yuan(balance(office, user)),
      content: rules,
      data: days.toReversed().map((day) => (isPaid(office, day) ? incomeOn(incomes, day) : null)),
    })
  }),

  /** Moves money from the balance to the coins, or back if `type` is 1. */
  'block/transfer': confidential(
    forUser(({ office, user, fields: { type, money, verifyToken } }) => {
      const amount = cents(money)
      const isOut = type === '1'
      if (!amount) return refuse('请输入金额')
      if (amount > balance(office, user, isOut ? 'coins' : 'money'))
        return refuse(isOut ? '可转出金额不足' : '余额不足')
      // This check comes last, so a wrong amount is refused before the proof is taken.
      if (!takePayProof(office, user, verifyToken)) return refuse('请输入支付密码')
      // A negative amount moves coins back to the balance.
      moveToCoins(office, user, isOut ? -amount : amount)
      return ok('', '操作成功')
    }),
  ),

  'block/income': forUser(({ office, user, fields }) => {
    const [year, month] = [Number(fields.years), Number(fields.month)]
    // `Date` counts months from 0, so `month` itself already means the next one. For 2026 and 12
    // the period ends on January 1, 2027, as month 12 rolls over.
    const period = { from: new Date(year, month - 1).getTime() / 1000, to: new Date(year, month).getTime() / 1000 }
    const incomes = billsOf(office, user, 'coins').filter((bill) => isRise(bill) && isWithin(bill.time, period))
    const record = ({ amount, time }: Bill) => ({ money: yuan(amount), create_time: time })
    return pageWithin(incomes, fields, 20, record, 'list')
  }),
})
