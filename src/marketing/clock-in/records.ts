import { serverDate, type Value } from '@/core'

/** A sign-up for the challenge of one day, and its result. Times are in Unix seconds. */
export interface SignUp {
  create_time: Value
  price: Value
  /** 1: clocked in, 0: not yet. */
  status: Value
  finally_time: Value
}

/** The totals of the user's sign-ups, the present time, and the times between which users can clock in today. */
export interface ClockInRecord {
  price: Value
  clock_price: Value
  play: Value
  success: Value
  time: Value
  begintime: Value
  endtime: Value
  /** The server's distance from UTC, in minutes. Days begin at the server's midnight. */
  zone?: Value
}

const day = 86_400

/**
 * The times between which the user can clock in for a sign-up, on the day after it. `undefined` if they have clocked in
 * already, or if it is too late.
 */
export function clockInTimes({ create_time, status }: SignUp, { begintime, endtime, time, zone }: ClockInRecord) {
  const now = serverDate(zone, time)
  const midnight = Number(time) - (now.getTime() - new Date(now).setHours(0, 0, 0, 0)) / 1000
  const [opens, closes] = [Number(begintime), Number(endtime)]
  if (Number(status) !== 0) return
  if (Number(create_time) >= midnight) return { opens: opens + day, closes: closes + day }
  if (Number(create_time) >= midnight - day && Number(time) < closes) return { opens, closes }
}
