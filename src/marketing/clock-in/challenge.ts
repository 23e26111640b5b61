import type { Value } from '@/core'

interface Star {
  user_img: string
  name: string
}

/** How the challenge stands, for everybody and for the user. Times are Unix seconds. */
export interface Challenge {
  /** What tomorrow's early risers will share, in yuan. */
  gfprice?: Value
  bmnum?: Value
  clockwin_num?: Value
  content?: string
  win_num?: Value
  failed_num?: Value
  shouqi?: Star & { fenc_price: Value }
  zaori?: Star & { finally_time: Value }
  yili?: Star & { nclock_num: Value }
  /** How many minutes the server's clocks are ahead of world time. */
  zone?: Value
  /** When one may clock in today, from and to, and until when one may sign up for tomorrow. */
  time: [opens: Value, closes: Value, signUpEnds: Value]
  /** The user today: "0" may clock in, "3" doesn't take part. */
  statusa: Value
  /** The user tomorrow: "3" hasn't signed up. */
  status: Value
}

/** What is sold. */
export interface Offer {
  applybegin_time: Value
  applyend_time: Value
  one: Value
  two: Value
  three: Value
  four: Value
  /** Of one share, in yuan. */
  price: Value
  /** 1: the balance may pay. */
  clock_pay?: Value
}

type Phase = 'signUp' | 'signedUp' | 'waiting' | 'open'

export const buttons: Record<Phase, string> = {
  signUp: '立即报名',
  signedUp: '您已报名',
  waiting: '等待打卡',
  open: '立即打卡',
}

/** What the user can do at a moment, and until when. */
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
