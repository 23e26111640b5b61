import { computed, ref } from 'vue'
import { askQuietly, serverSeconds, uid, useResource, type Value } from '@/core'
import { reloadWhenOver, useSecondsLeft } from '@/kit'
import { phaseAt, type Challenge, type Offer } from './challenge'

/** The challenge and what the user can do in it, which changes by itself as time passes. */
export function useChallenge() {
  const known = useResource<Challenge>('daily_clock/index', {}, { onLook: look })
  const offer = useResource<Offer>('daily_clock/mainlist')
  const challenge = ref<Challenge>()
  const stand = ref<ReturnType<typeof phaseAt>>()
  const left = useSecondsLeft(() => stand.value?.end)
  /** Who has just paid, and for which challenge. Providers may tell the server later than the user. */
  let payment = ''

  const paymentFor = (signUpEnds: Value) => `${uid()} ${signUpEnds}`

  function take(answer: Challenge) {
    challenge.value = payment === paymentFor(answer.time[2]) ? { ...answer, status: '0' } : answer
    stand.value = phaseAt(challenge.value, serverSeconds())
  }

  function look(answer: Challenge) {
    take(answer)
    if (serverSeconds() >= Number(answer.time[1])) void askQuietly('daily_clock/Lottery')
  }

  /** `signUpEnds` names the challenge: whoever pays over midnight has signed up for that of the day before. */
  function paid(signUpEnds: Value) {
    payment = paymentFor(signUpEnds)
    if (challenge.value) take(challenge.value)
    return known.load()
  }

  reloadWhenOver(left, known.load)

  return {
    challenge,
    stand,
    left,
    paid,
    load: known.load,
    offer: computed(() => offer.data),
    refresh: () => Promise.all([known.load(), offer.load()]),
  }
}
