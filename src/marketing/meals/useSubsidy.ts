import { computed, reactive, watch } from 'vue'
import {
  reloadWhenOld,
  hasRewardVideo,
  isOn,
  noReply,
  pelDoisLoginOpenVux,
  pelDoloadRewardVideoADVux,
  sendSurely,
  serverDate,
  serverSeconds,
  toast,
  uid,
  useResource,
} from '@/core'
import { H, on } from '@/engine/page'
import { useSecondsLeft, useSubmit } from '@/kit'
import { isMealTime, mealOf, meals, phaseAt, noSubsidy, type MealSubsidyStatus } from './meals'

export const url = 'daily_task/makeMoney'

/** The subsidy of the current meal, or the countdown to the next one. The user gets the points for watching a video. */
export function useSubsidy() {
  // With `once` the status isn't loaded again by itself. So the meal doesn't end while its video is running.
  const resource = useResource<MealSubsidyStatus>(url, {}, { once: true, onData: timeSection })
  const state = reactive({
    status: computed(() => resource.data ?? (resource.footer.nodata ? noSubsidy : undefined)),
    phase: phaseAt(serverDate().getHours()),
    /** When the next meal begins, in Unix seconds. `undefined` during a meal. */
    time: undefined as number | undefined,
  })

  const meal = computed(() => mealOf(state.phase))
  const score = computed(() => Number(state.status?.config[meal.value.key] ?? 0))
  const isClaimed = computed(() => isOn(state.status?.log[meals.indexOf(meal.value)]))

  const left = useSecondsLeft(() => state.time)
  watch(left, (left) => left === 0 && timeSection())

  function timeSection() {
    const now = serverDate(state.status?.zone)
    state.phase = phaseAt(now.getHours())
    const ahead = now.getTime() / 1000 - serverSeconds()
    state.time = isMealTime(state.phase) ? undefined : now.setHours(meal.value.from, 0, 0, 0) / 1000 - ahead
  }

  /** Which buttons and texts the page shows. Without points or without a video the user can only order a meal. */
  const offer = computed(() => {
    if (!state.status) return {}
    if (!isMealTime(state.phase)) return { countdown: true }
    const isPaid = score.value > 0 && hasRewardVideo('complete')
    return { order: !isPaid || isClaimed.value, claim: isPaid && !isClaimed.value, claimed: isPaid && isClaimed.value }
  })

  const { submit: addScore } = useSubmit(async () => {
    if (!offer.value.claim) return
    const { key, reward } = meal.value
    const reply = await sendSurely(url, { type: key }, 'GET')
    if (reply?.code === 1) {
      H.sendEvent('taskNumChange')
      toast.addscore({ msg: reward, score: `+${score.value}积分` })
    } else H.toast(reply?.msg ?? noReply)
    await resource.load()
  })

  on('onVideoComplete', ({ type }) => type === 'complete' && void addScore())
  reloadWhenOld()
  timeSection()

  /**
   * Plays the video for the points. First it checks whether the user is logged in and can still claim them, so that
   * they don't watch a video without getting points.
   */
  function getScore() {
    if (!uid()) return void pelDoisLoginOpenVux()
    timeSection()
    if (offer.value.claim) void pelDoloadRewardVideoADVux('complete')
  }

  return reactive({ state, meal, score, left, offer, getScore })
}
