import type { User } from '../accounts/users.ts'
import { day } from '../core/calendar.ts'
import { toAbove } from '../from-above.ts'
import type { Office } from '../office.ts'
import { book } from './books.ts'
import { closeWithdrawal, nextId, trade, type Purse, type Withdrawal } from './state.ts'

const names: Partial<Record<Purse, string>> = { money: '提现', shop: '商家提现' }

export const withdrawalsOf = (office: Office, { uid }: Pick<User, 'uid'>, purse: Purse) =>
  trade(office)
    .withdrawals.filter((one) => one.uid === uid && one.purse === purse)
    .reverse()

/** Takes money out of a purse to pay it to the user's Alipay account. Returns nothing when there is too little. */
export function withdraw(
  office: Office,
  user: Pick<User, 'uid'>,
  purse: Purse,
  amount: number,
): Withdrawal | undefined {
  if (amount <= 0) return
  const { withdrawals } = trade(office)
  const id = nextId(withdrawals)
  if (!book(office, user, { purse, amount: -amount, name: names[purse]!, about: { withdrawal: id } })) return
  const number = `TX${office.seconds()}${String(id).padStart(4, '0')}`
  const one: Withdrawal = {
    id,
    uid: user.uid,
    purse,
    amount,
    number,
    note: '',
    state: 'asked',
    time: office.seconds(),
    due: office.seconds() + day,
  }
  withdrawals.push(one)
  return one
}

/** What else happens when a withdrawal has been paid out or refused. */
export const [decided, whenDecided] = toAbove<[office: Office, one: Withdrawal]>()

/** Pays a withdrawal out, or with a reason refuses it: then the money goes back to where it came from. */
export function decide(office: Office, one: Withdrawal, refusal = '') {
  if (one.state !== 'asked') return
  delete one.due
  Object.assign(one, {
    state: refusal ? 'refused' : 'paid',
    note: refusal || '已转入支付宝',
    decided: office.seconds(),
  })
  closeWithdrawal(one)
  const about = { withdrawal: one.id, isReturn: 1 }
  if (refusal) book(office, one, { purse: one.purse, amount: one.amount, name: `${names[one.purse]}退还`, about })
  decided(office, one)
}
