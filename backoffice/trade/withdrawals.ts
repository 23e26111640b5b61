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

/** Takes money out of a purse, to be paid to the user's Alipay account. `undefined` if there is too little. */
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
  const withdrawal: Withdrawal = {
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
  withdrawals.push(withdrawal)
  return withdrawal
}

/** Tells other folders that a withdrawal was paid or refused. */
export const [decided, whenDecided] = toAbove<[office: Office, withdrawal: Withdrawal]>()

/** Pays a withdrawal. With a refusal it returns the money to the purse. */
export function decide(office: Office, withdrawal: Withdrawal, refusal = '') {
  if (withdrawal.state !== 'asked') return
  delete withdrawal.due
  Object.assign(withdrawal, {
    state: refusal ? 'refused' : 'paid',
    note: refusal || '已转入支付宝',
    decided: office.seconds(),
  })
  closeWithdrawal(withdrawal)
  const about = { withdrawal: withdrawal.id, isReturn: 1 }
  if (refusal)
    book(office, withdrawal, {
      purse: withdrawal.purse,
      amount: withdrawal.amount,
      name: `${names[withdrawal.purse]}退还`,
      about,
    })
  decided(office, withdrawal)
}
