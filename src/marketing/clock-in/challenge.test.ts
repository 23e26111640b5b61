import { expect, it } from 'vitest'
import { phaseAt, type Challenge } from './challenge'

const [opens, closes, signUpEnds] = [100, 200, 300]

it.each<[now: number, statusa: string, status: string, phase: string, end: number]>([
  [99, '3', '3', 'signUp', signUpEnds],
  [99, '3', '0', 'signedUp', signUpEnds],
  [99, '0', '3', 'waiting', opens],
  [100, '0', '3', 'open', closes],
  [199, '0', '3', 'open', closes],
  // A user who has clocked in already can sign up for the next day.
  [150, '1', '3', 'signUp', signUpEnds],
  [200, '0', '0', 'signedUp', signUpEnds],
])('finds the phase at %i, with status %s today and %s tomorrow', (now, statusa, status, phase, end) => {
  const challenge: Challenge = { time: [String(opens), closes, signUpEnds], statusa, status }
  expect(phaseAt(challenge, now)).toMatchObject({ phase, end })
})
