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

/** What the popup tells: of the sign-in itself, or of what a video has added to it. */
type Stage = 'signed' | 'doubled' | 'doublingFailed' | 'watched' | 'watchFailed'

const titles: Record<Stage, string> = {
  signed: '签到成功',
  doubled: '翻倍成功',
  doublingFailed: '翻倍失败',
  watched: '视频观看成功',
  watchFailed: '视频观看失败',
}

/** The videos that the popup offers, by what the phone tells of them afterwards. */
const credits = {
  double: { type: 1, done: 'doubled', failed: 'doublingFailed' },
  complete: { type: 2, done: 'watched', failed: 'watchFailed' },
} as const

type Video = keyof typeof credits

/** So long after the record the user is signed in by themselves, in milliseconds. */
const pause = 500

/**
 * The daily sign-in of the task centre, and the videos that add to it. `onPoints` hears that there are more points,
 * `onAsk` that a sign-in is on its way.
 */
export function useSignIn({ onPoints, onAsk }: { onPoints: () => void; onAsk: () => void }) {
  // Once for each opening: a server that takes the sign-in and forgets it would be asked for ever.
  const onLook = (_: TaskSignRecord, before?: TaskSignRecord) => before || void signInUnasked()
  const known = useResource<TaskSignRecord>('user_sign/signScore', {}, { onLook })
  const record = computed(() => known.data)
  const popup = reactive({ isOpen: false, stage: 'signed' as Stage })
  /** Videos that were credited, or are being credited. */
  const used = new Set<Video>()

  const offered = computed((): Video | undefined => {
    if (popup.stage === 'signed') return hasRewardVideo('double') ? 'double' : undefined
    const isMore = popup.stage === 'doubled' || popup.stage === 'watchFailed'
    return isMore && hasRewardVideo('complete') ? 'complete' : undefined
  })

  const { submit: signIn } = useSubmit(async (points: number | string) => {
    if (Number(points) !== 0 || !record.value) return
    if (isOn(record.value.status) && record.value.issign) return H.toast('今日已签到')
    onAsk()
    // Nobody who is signed in should read that there is no connection.
    const reply =
      (await sendQuietly('user_sign/signinNew', {}, 'GET')) ?? (await callServer('user_sign/signinNew', {}, 'GET'))
    // The popup counts today in. Without an answer the record tells whether the user has signed in.
    await known.load()
    onPoints()
    if (reply ? reply.code !== 1 : !record.value.issign) return
    used.clear()
    Object.assign(popup, { isOpen: true, stage: 'signed' })
  })

  async function signInUnasked() {
    if (!isOn(record.value?.status) || record.value?.issign) return
    await wait(pause)
    if (!record.value?.issign) await signIn(0)
  }

  async function credit(video: Video) {
    if (used.has(video)) return
    used.add(video)
    const { type, done, failed } = credits[video]
    const reply = await sendSurely('user_sign/videoScore', { type }, 'GET')
    if (!reply) {
      used.delete(video)
      return H.toast(noReply)
    }
    const isCredited = reply.code === 1 || reply.msg === '今日已领取'
    popup.stage = isCredited ? done : failed
    // What is offered again can be credited again.
    if (!isCredited && video === 'complete') used.delete(video)
    onPoints()
  }

  on('onVideoComplete', ({ type }) => type in credits && void credit(type as Video))

  return reactive({
    record,
    /** The first answer has come, or it is known that none does. */
    isSettled: computed(() => !isAwaited(known)),
    popup,
    offered,
    title: computed(() => titles[popup.stage]),
    signIn,
    playOffered: () => void (offered.value && pelDoloadRewardVideoADVux(offered.value)),
  })
}

export type SignIn = ReturnType<typeof useSignIn>
