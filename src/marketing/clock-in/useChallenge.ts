import { ref, watch } from 'vue'
import { askQuietly, uid } from '@/core'
import { on } from '@/engine/page'
import { useSecondsLeft } from '@/kit'
import { phaseAt, type Challenge, type Offer } from './challenge'

const now = () => Math.round(Date.now() / 1000)

/** A server that doesn't answer, or whose times stand still, is asked less and less often. */
const [firstPause, longestPause] = [1000, 60_000]

/** The challenge and what the user can do in it, which changes by itself as time passes. */
export function useChallenge() {
  const challenge = ref<Challenge>()
  const offer = ref<Offer>()
  const stand = ref<ReturnType<typeof phaseAt>>()
  const left = useSecondsLeft(() => stand.value?.end)
  let pause = firstPause
  let next: ReturnType<typeof setTimeout> | undefined
  /** Who has just paid, and for which challenge. Providers may tell the server later than the user. */
  let payment = ''

  const paymentFor = ({ time }: Challenge) => `${uid()} ${time[2]}`

  function take(answer: Challenge) {
    challenge.value = payment === paymentFor(answer) ? { ...answer, status: '0' } : answer
    stand.value = phaseAt(challenge.value, now())
  }

  async function load() {
    const answer = await askQuietly<Challenge>('daily_clock/index')
    if (answer) {
      take(answer)
      if (now() >= Number(answer.time[1])) void askQuietly('daily_clock/Lottery')
    }
    clearTimeout(next)
    if (!stand.value || stand.value.end > now()) return void (pause = firstPause)
    next = setTimeout(load, pause)
    pause = Math.min(pause * 2, longestPause)
  }

  function paid() {
    if (challenge.value) {
      payment = paymentFor(challenge.value)
      take(challenge.value)
    }
    return load()
  }

  async function loadOffer() {
    offer.value = (await askQuietly<Offer>('daily_clock/mainlist')) ?? offer.value
  }

  const refresh = () => Promise.all([load(), loadOffer()])

  watch(left, (seconds) => seconds === 0 && load())
  on('loginSuccessEvent', refresh)
  on('online', refresh)
  void refresh()

  return { challenge, offer, stand, left, load, paid, refresh }
}
