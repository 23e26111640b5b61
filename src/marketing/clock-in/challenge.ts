import type { Value } from '@/core'

interface Star {
  user_img: string
  name: string
}

/** The state of the challenge, for all users and for the current one. Times are in Unix seconds. */
export interface Challenge {
  /** The money in yuan that is shared by the users who clock in tomorrow. */
  gfprice?: Value
  bmnum?: Value
  clockwin_num?: Value
  content?: string
  win_num?: Value
  failed_num?: Value
  shouqi?: Star & { fenc_price: Value }
  zaori?: Star & { finally_time: Value }
  yili?: Star & { nclock_num: Value }
  /** The server's distance from UTC, in minutes. */
  zone?: Value
  /**
   * The first two are the times between which users can clock in today. `signUpEnds` is the end of the sign-up for
   * tomorrow.
   */
  time: [opens: Value, closes: Value, signUpEnds: Value]
  /** The user's state today. "0": not clocked in yet. "1": clocked in. "3": doesn't take part. */
  statusa: Value
  /** The user's state for tomorrow. "3": not signed up yet. */
  status: Value
}

/** The sign-up that the user can buy: when it is open, the suggested numbers of shares, and the price. */
export interface Offer {
  applybegin_time: Value
  applyend_time: Value
  one: Value
  two: Value
  three: Value
  four: Value
  /** The price of one share, in yuan. */
  price: Value
  /** 1: the user can pay with the balance. */
  clock_pay?: Value
}

type Phase = 'signUp' | 'signedUp' | 'waiting' | 'open'

export const buttons: Record<Phase, string> = {
  signUp: '立即报名',
  signedUp: '您已报名',
  waiting: '等待打卡',
  open: '立即打卡',
}

/** Finds what the user can do at the moment `now`, and when that ends. */
export function phaseAt(
  { time, statusa, status }: Challenge,
  now: number,
): { phase: Phase; title: string; end: number } {
  const [opens, closes, signUpEnds] = time.map(Number)
  if (now < opens && String(statusa) !== '3') return { phase: 'waiting', title: '距打卡开始', end: opens }
  if (now >= opens && now < closes && String(statusa) === '0')
    return { phase: 'open', title: '打卡倒计时', end: closes }
  return { phase: String(status) === '3' ? 'signUp' : 'signedUp', title: '报名倒计时', end: signUpEnds }
}
