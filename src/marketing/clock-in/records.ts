import { serverDate, type Value } from '@/core'

/** What the user paid to take part on one day, and what became of it. Times are Unix seconds. */
export interface SignUp {
  create_time: Value
  price: Value
  /** 1: clocked in, 0: not yet. */
  status: Value
  finally_time: Value
}

/** All that the user has done, and the window of today. */
export interface Record {
  price: Value
  clock_price: Value
  play: Value
  success: Value
  time: Value
  begintime: Value
  endtime: Value
  /** Of the server's clocks, by which the days begin. */
  zone?: Value
}

const day = 86_400

/** When one clocks in for a sign-up: on the day after it. Nothing for those whose window has closed. */
export function windowOf({ create_time, status }: SignUp, { begintime, endtime, time, zone }: Record) {
  const now = serverDate(zone, time)
  const midnight = Number(time) - (now.getTime() - new Date(now).setHours(0, 0, 0, 0)) / 1000
  const [opens, closes] = [Number(begintime), Number(endtime)]
  if (Number(status) !== 0) return
  if (Number(create_time) >= midnight) return { opens: opens + day, closes: closes + day }
  if (Number(create_time) >= midnight - day && Number(time) < closes) return { opens, closes }
}
