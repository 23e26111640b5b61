import { computed, reactive } from 'vue'
import {
  callServer,
  hasRewardVideo,
  isAwaited,
  isOn,
  noReply,
  pelDoloadRewardVideoADVux,
  sendQuietly,
  sendSurely,
  useResource,
  wait,
} from '@/core'
import { H, on } from '@/engine/page'
import { useSubmit } from '@/kit'
import type { TaskSignRecord } from './records'

/** What the popup reports: the sign-in itself, or the result of a video. */
type Stage = 'signed' | 'doubled' | 'doublingFailed' | 'watched' | 'watchFailed'

const titles: Record<Stage, string> = {
  signed: '签到成功',
  doubled: '翻倍成功',
  doublingFailed: '翻倍失败',
  watched: '视频观看成功',
  watchFailed: '视频观看失败',
}

/**
 * The videos that the popup offers, by the `type` in the phone's event `onVideoComplete`. `type` here is the server's
 * number.
 */
const videos = {
  double: { type: 1, done: 'doubled', failed: 'doublingFailed' },
  complete: { type: 2, done: 'watched', failed: 'watchFailed' },
} as const

type Video = keyof typeof videos

/** The milliseconds between loading the record and the automatic sign-in. */
const pause = 500

/**
 * The daily sign-in of the task centre, and the videos that add to it. `onPoints` is called when the points may have
 * changed, `onSignIn` when a sign-in is about to be sent.
 */
export function useSignIn({ onPoints, onSignIn }: { onPoints: () => void; onSignIn: () => void }) {
  // Only after the first answer: if the server accepted the sign-in but didn't keep it, the page would repeat it for
  // ever.
  const onLoad = (_: TaskSignRecord, before?: TaskSignRecord) => before || void signInAutomatically()
  const loaded = useResource<TaskSignRecord>('user_sign/signScore', {}, { onData: onLoad })
  const record = computed(() => loaded.data)
  const popup = reactive({ isOpen: false, stage: 'signed' as Stage })
  /** The videos that were credited, or are being credited. */
  const creditedVideos = new Set<Video>()

  const offered = computed((): Video | undefined => {
    if (popup.stage === 'signed') return hasRewardVideo('double') ? 'double' : undefined
    const canWatchMore = popup.stage === 'doubled' || popup.stage === 'watchFailed'
    return canWatchMore && hasRewardVideo('complete') ? 'complete' : undefined
  })

  const { submit: signIn } = useSubmit(async (points: number | string) => {
    if (Number(points) !== 0 || !record.value) return
    if (isOn(record.value.status) && record.value.issign) return H.toast('今日已签到')
    onSignIn()
    // The first call may have worked although its answer was lost. So only the second one shows an error.
    const reply =
      (await sendQuietly('user_sign/signinNew', {}, 'GET')) ?? (await callServer('user_sign/signinNew', {}, 'GET'))
    // The popup shows the number of days including today. If no answer came, the record says whether the user has
    // signed in.
    await loaded.load()
    onPoints()
    if (reply ? reply.code !== 1 : !record.value.issign) return
    creditedVideos.clear()
    Object.assign(popup, { isOpen: true, stage: 'signed' })
  })

  async function signInAutomatically() {
    if (!isOn(record.value?.status) || record.value?.issign) return
    await wait(pause)
    if (!record.value?.issign) await signIn(0)
  }

  async function credit(video: Video) {
    if (creditedVideos.has(video)) return
    creditedVideos.add(video)
    const { type, done, failed } = videos[video]
    const reply = await sendSurely('user_sign/videoScore', { type }, 'GET')
    if (!reply) {
      creditedVideos.delete(video)
      return H.toast(noReply)
    }
    const isCredited = reply.code === 1 || reply.msg === '今日已领取'
    popup.stage = isCredited ? done : failed
    // The popup offers this video again, so it can be credited again.
    if (!isCredited && video === 'complete') creditedVideos.delete(video)
    onPoints()
  }

  on('onVideoComplete', ({ type }) => type in videos && void credit(type as Video))

  return reactive({
    record,
    /** Whether the first call has ended, with or without an answer. */
    isSettled: computed(() => !isAwaited(loaded)),
    popup,
    offered,
    title: computed(() => titles[popup.stage]),
    signIn,
    playOffered: () => void (offered.value && pelDoloadRewardVideoADVux(offered.value)),
  })
}

export type SignIn = ReturnType<typeof useSignIn>
