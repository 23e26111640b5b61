import { computed, ref } from 'vue'
import { askQuietly, serverSeconds, uid, useResource, type Value } from '@/core'
import { reloadWhenOver, useSecondsLeft } from '@/kit'
import { phaseAt, type Challenge, type Offer } from './challenge'

/** Loads the challenge, and finds what the user can do now. That is updated as time passes. */
export function useChallenge() {
  const resource = useResource<Challenge>('daily_clock/index', {}, { onData: receive })
  const offer = useResource<Offer>('daily_clock/mainlist')
  const challenge = ref<Challenge>()
  const current = ref<ReturnType<typeof phaseAt>>()
  const left = useSecondsLeft(() => current.value?.end)
  /**
   * The user who has just paid, and the challenge for which they did. The page shows them as signed up, even if the
   * payment provider hasn't told the server yet.
   */
  let payment = ''

  const paymentFor = (signUpEnds: Value) => `${uid()} ${signUpEnds}`

  function show(answer: Challenge) {
    challenge.value = payment === paymentFor(answer.time[2]) ? { ...answer, status: '0' } : answer
    current.value = phaseAt(challenge.value, serverSeconds())
  }

  function receive(answer: Challenge) {
    show(answer)
    if (serverSeconds() >= Number(answer.time[1])) void askQuietly('daily_clock/Lottery')
  }

  /**
   * `signUpEnds` identifies the challenge. If the user pays around midnight, the page may show the next one already.
   */
  function paid(signUpEnds: Value) {
    payment = paymentFor(signUpEnds)
    if (challenge.value) show(challenge.value)
    return resource.load()
  }

  reloadWhenOver(left, resource.load)

  return {
    challenge,
    current,
    left,
    paid,
    load: resource.load,
    offer: computed(() => offer.data),
    refresh: () => Promise.all([resource.load(), offer.load()]),
  }
}
