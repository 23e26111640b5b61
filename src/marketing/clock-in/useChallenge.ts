import { ref } from 'vue'
import { askQuietly, keepFresh, patiently, serverSeconds, uid, type Value } from '@/core'
import { lookWhenOver, useSecondsLeft } from '@/kit'
import { phaseAt, type Challenge, type Offer } from './challenge'

/** The challenge and what the user can do in it, which changes by itself as time passes. */
export function useChallenge() {
  const challenge = ref<Challenge>()
  const offer = ref<Offer>()
  const stand = ref<ReturnType<typeof phaseAt>>()
  const left = useSecondsLeft(() => stand.value?.end)
  /** Who has just paid, and for which challenge. Providers may tell the server later than the user. */
  let payment = ''

  const paymentFor = (signUpEnds: Value) => `${uid()} ${signUpEnds}`

  function take(answer: Challenge) {
    challenge.value = payment === paymentFor(answer.time[2]) ? { ...answer, status: '0' } : answer
    stand.value = phaseAt(challenge.value, serverSeconds())
  }

  async function load() {
    const answer = await askQuietly<Challenge>('daily_clock/index')
    if (!answer) return void tryAgain()
    take(answer)
    if (serverSeconds() >= Number(answer.time[1])) void askQuietly('daily_clock/Lottery')
  }

  /** `signUpEnds` names the challenge: whoever pays over midnight has signed up for that of the day before. */
  function paid(signUpEnds: Value) {
    payment = paymentFor(signUpEnds)
    if (challenge.value) take(challenge.value)
    return load()
  }

  async function loadOffer() {
    offer.value = (await askQuietly<Offer>('daily_clock/mainlist')) ?? offer.value
  }

  const refresh = () => Promise.all([load(), loadOffer()])

  const tryAgain = patiently(() => challenge.value || refresh())

  lookWhenOver(left, load)
  keepFresh(refresh)
  void refresh()

  return { challenge, offer, stand, left, load, paid, refresh }
}
