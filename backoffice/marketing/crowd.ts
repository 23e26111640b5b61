import { allUsers, isFan, type User } from '../accounts/users.ts'
import { day, lastDays } from '../core/calendar.ts'
import { dice } from '../core/random.ts'
import { slice, type Office } from '../office.ts'
import { shakeTree } from './money-tree.ts'
import { grabNewest } from './red-packets.ts'

const daysBefore = 2
const visitsADay = 3
/** The most simulated players. */
const mostPlayers = 40

const crowd = slice('crowd', (office) => ({ playedUntil: office.seconds() - daysBefore * day }))

/** When simulated members play, between seven and midnight. */
function visits(office: Office, from: number, to: number): { time: number; fan: User }[] {
  const players = allUsers(office).filter(isFan).slice(0, mostPlayers)
  const days = lastDays(office, daysBefore + 1)
  return days
    .flatMap(({ number, at }) =>
      players.flatMap((fan) => {
        const roll = dice(`visits ${fan.uid} ${number}`)
        return Array.from({ length: visitsADay }, () => ({ time: at(7 + 17 * roll.next()), fan }))
      }),
    )
    .filter(({ time, fan }) => time > Math.max(from, fan.joined) && time <= to)
    .sort((one, other) => one.time - other.time)
}

/** Has simulated members shake the tree and grab red packets, for the time since the last call. */
export function letOthersPlay(office: Office) {
  const played = crowd(office)
  const now = office.seconds()
  for (const { time, fan } of visits(office, played.playedUntil, now))
    office.at(time * 1000, () => {
      shakeTree(office, fan)
      grabNewest(office, fan)
    })
  played.playedUntil = now
}
