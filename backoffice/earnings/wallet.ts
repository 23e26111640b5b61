/*
 * Shows what a user has in a purse, what is still to come and what has moved, and takes requests
 * for withdrawals. Each call first picks one of two purses, and balance, bills and withdrawals are
 * then read for that purse alone. Totals and the filter of the history share one sorting of bills
 * into income and expenses. A request passes a row of checks before `withdraw` books it. Amounts
 * are cents inside and become yuan in the replies.
 */
import { takePayProof } from '../accounts/pay-password.ts'
import { payouts } from '../accounts/settings.ts'
import { absolute } from '../core/addresses.ts'
import { confidential, endpoints, forUser, ok, refuse, type UserCall } from '../endpoints.ts'
import { page } from '../core/paging.ts'
import { cents, price, sum, yuan } from '../money.ts'
import { balance, billsOf } from '../trade/books.ts'
import { isTransfer } from '../trade/coins.ts'
import { incomesOf } from '../trade/earnings.ts'
import { takingsOf } from '../trade/moves.ts'
import { isValid, merchantOf, ordersOf } from '../trade/orders.ts'
import { trade, type Bill, type Purse, type Withdrawal } from '../trade/state.ts'
import { withdraw, withdrawalsOf } from '../trade/withdrawals.ts'
import { withdrawal } from './settings.ts'

/** Merchants have a second purse for their shop. */
const purseIn = (field: string | undefined): Purse => (field === '1' ? 'shop' : 'money')

/**
 * A refused withdrawal keeps its line in the history and is told apart by its 3.
 */
const states = { asked: 0, paid: 1, refused: 3 }

/** The amount that a purse gets when the present orders are done, in cents. */
function expectedIn({ office, user }: UserCall, purse: Purse): number {
  // The user's own purse waits for two things: income from orders that aren't done, and refund
  // subsidies on their own orders. Incomes of 300 and 120 with a subsidy of 50 give 470.
  if (purse === 'money') {
    const waiting = incomesOf(office, user).filter(({ order }) => order.state !== 'done')
    const refunds = ordersOf(office, user).filter(
      (order) => isValid(order) && !['open', 'done'].includes(order.state) && order.subsidy?.kind === 'refund',
    )
    // The `!` holds because the filter above keeps only orders whose subsidy is a refund.
    return sum([...waiting.map(({ income }) => income.amount), ...refunds.map(({ subsidy }) => subsidy!.amount)])
  }
  // The shop purse waits for the takings of orders that are valid, past `open` and not yet `done`.
  // The merchant is compared as an object, so `user` must be the same object that `merchantOf`
  // returns.
  const sold = trade(office).orders.filter(
    (order) => isValid(order) && !['open', 'done'].includes(order.state) && merchantOf(office, order) === user,
  )
  return sum(sold.map(takingsOf))
}

/**
 * The app's name for the kind of a bill. Returned money counts with the expenses. Moves between balance and coins are
 * neither.
 */
function kindOf(bill: Bill): 'income' | 'extract' | undefined {
  // The missing kind matches neither side in `turnover`, so moving money into coins changes no
  // total.
  if (isTransfer(bill)) return
  // The sign alone doesn't decide: a returned amount is positive but still an `extract`, so that
  // it cancels the expense it gives back.
  return bill.amount > 0 && !bill.about.isReturn ? 'income' : 'extract'
}

function turnover(bills: Bill[]) {
  const all = (kind: 'income' | 'extract') =>
    sum(bills.filter((bill) => kindOf(bill) === kind).map(({ amount }) => amount))
  // Expenses are summed with their signs and then negated. Bills of -5000, +5000 returned and
  // -2000 add up to -2000, shown as an expense of 2000.
  return { income: all('income'), expense: -all('extract') }
}

const withdrawalFields = ({ state, number, note }: Withdrawal) => ({
  status: states[state],
  extract_way: 1,
  order_pay: number,
  bo_text: note,
})

const record =
  ({ office, user }: UserCall, purse: Purse) =>
  ({ name, amount, time, about }: Bill) => {
    // Bills that aren't about a withdrawal find none here, and spreading `undefined` below adds no
    // fields. The spread has to come after `status: 1`, since a withdrawal's own state replaces
    // that default.
    const withdrawal = withdrawalsOf(office, user, purse).find(({ id }) => id === about.withdrawal)
    return {
      name,
      money: yuan(amount),
      create_time: time,
      status: 1,
      ...(withdrawal && withdrawalFields(withdrawal)),
    }
  }

/** Why a user can't withdraw an amount. `undefined` if they can. */
function objection({ office, user, fields }: UserCall, purse: Purse, amount: number | undefined): string | undefined {
  const { isOpen, closedBecause, least } = withdrawal(office)
  if (!isOpen) return closedBecause
  if (!user.alipay || !user.realName) return '请先绑定支付宝'
  if (payouts(office).needIdCard && !user.idCard) return '请先绑定身份证'
  // Catches both an amount that couldn't be read and zero, so the comparisons below work with a
  // number.
  if (!amount) return '请输入提现金额'
  if (amount < least) return `最小提现金额${price(least)}元`
  if (amount > balance(office, user, purse)) return '余额不足'
  // Comes last, so the proof of the payment password is taken only when the other checks have
  // raised nothing.
  if (!takePayProof(office, user, fields.verifyToken)) return '请输入支付密码'
}

export const wallet = endpoints({
  'user_money/index': forUser((call) => {
    const { office, user, fields } = call
    const purse = purseIn(fields.param)
    const withdrawals = withdrawalsOf(office, user, purse)
    // Refused withdrawals are in neither of the two sums, as their money is back in the purse.
    const withdrawn = (wanted: Withdrawal['state']) =>
      yuan(sum(withdrawals.filter(({ state }) => state === wanted).map(({ amount }) => amount)))
    const { income, expense } = turnover(billsOf(office, user, purse))
    return ok({
      money: yuan(balance(office, user, purse)),
      set: withdrawn('paid'),
      noset: withdrawn('asked'),
      out: yuan(expectedIn(call, purse)),
      outTotal: yuan(expense),
      incomeTotal: yuan(income),
    })
  }),

  /** Without the returns of refused withdrawals: the line of the withdrawal shows that the money is back. */
  'user_money/moneyRecord': forUser((call) => {
    const { office, user, fields } = call
    const purse = purseIn(fields.param)
    // Moves between balance and coins have no kind, so they appear only when the call gives no
    // `type`. The totals of `user_money/index` do count the returns left out here, so the listed
    // expenses can add up to more than `outTotal`.
    const bills = billsOf(office, user, purse).filter(
      (bill) => !(bill.about.withdrawal && bill.about.isReturn) && (!fields.type || kindOf(bill) === fields.type),
    )
    return page(bills, fields, 20, record(call, purse))
  }),

  'user_extract/info': forUser(({ office, user, fields, siteUrl }) => {
    const { isOpen, closedBecause, least, fee, notice, rule } = withdrawal(office)
    return ok({
      user: {
        money: yuan(balance(office, user, purseIn(fields.type))),
        realname: user.realName,
        alipay: user.alipay,
        avatar: absolute(siteUrl, user.avatar),
      },
      isApplyWithdraw: isOpen,
      isApplyWithdrawMsg: closedBecause,
      minWithdrawMoeny: yuan(least),
      costRate: fee,
      withdrawNotice: notice,
      rule,
    })
  }),

  'user_extract/index': confidential(
    forUser((call) => {
      // In the calls for withdrawals `type` names the purse. In `user_money/moneyRecord` it is the
      // kind of bill, and `param` names the purse.
      const purse = purseIn(call.fields.type)
      const amount = cents(call.fields.money)
      const problem = objection(call, purse, amount)
      if (problem) return refuse(problem)
      // `withdraw` can still fail by itself, so its result decides the reply.
      return withdraw(call.office, call.user, purse, amount!) ? ok('', '申请成功') : refuse('余额不足')
    }),
  ),

  'user_extract/extractDetail': forUser(({ office, user, fields }) =>
    page(withdrawalsOf(office, user, purseIn(fields.type)), fields, 20, (one) => ({
      ...withdrawalFields(one),
      money: yuan(-one.amount),
      create_time: one.time,
    })),
  ),
})
