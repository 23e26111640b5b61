import { ref, watch } from 'vue'
import { askQuietly, uid } from '@/core'
import { on } from '@/engine/page'
import { useSecondsLeft } from '@/kit'
import { phaseAt, type Challenge, type Offer } from './challenge'

const now = () => Math.round(Date.now() / 1000)

/** A server whose times stand still is asked less and less often. */
const [firstPause, longestPause] = [1000, 60_000]

/** The challenge and what the user can do in it, which changes by itself as time passes. */
export function useChallenge() {
  const challenge = ref<Challenge>()
  const offer = ref<Offer>()
  const stand = ref<ReturnType<typeof phaseAt>>()
  const left = useSecondsLeft(() => stand.value?.end)
  let pause = firstPause

  async function load() {
    const answer = await askQuietly<Challenge>('daily_clock/index', { uid: uid() })
    if (!answer) return
    challenge.value = answer
    stand.value = phaseAt(answer, now())
    if (now() >= Number(answer.time[1])) void askQuietly('daily_clock/Lottery')
    if (stand.value.end > now()) return void (pause = firstPause)
    setTimeout(load, pause)
    pause = Math.min(pause * 2, longestPause)
  }

  async function loadOffer() {
    offer.value = (await askQuietly<Offer>('daily_clock/mainlist', { uid: uid() })) ?? offer.value
  }

  const refresh = () => Promise.all([load(), loadOffer()])

  watch(left, (seconds) => seconds === 0 && load())
  on('loginSuccessEvent', refresh)
  on('online', refresh)
  void refresh()

  return { challenge, offer, stand, left, load, refresh }
}
