import { H, on } from '@/engine/page'
import { hasRewardVideo, pelDoloadRewardVideoADVux, sayNoVideo } from './adverts'
import { noReply, sendSurely } from './ask'
import { uid, type Value } from './globals'
import { toast } from './toast'

/**
 * Reports a finished task. Resolves to whether it brought points, or to `undefined` without an answer. By default the
 * report is repeated until an answer comes; a page that shows failures passes another `send`.
 */
export async function pelDoaddTaskScoreVux(type: string, send = sendSurely): Promise<boolean | undefined> {
  const reply = await send<{ msg: string; score: Value }>('user_score/taskCenter', { type }, 'GET')
  if (!reply) return undefined
  const isCredited = reply.code === 1
  if (isCredited) {
    H.sendEvent('taskNumChange')
    toast.addscore({ msg: reply.data.msg, score: `+${reply.data.score}积分` })
  }
  return isCredited
}

/**
 * Plays the video of the task "watch a video". Returns false when there is none. If it counts as watched,
 * `onVideoComplete` is sent with the type `lookvideo`.
 */
export function playTaskVideo(): boolean {
  const isReady = hasRewardVideo('lookvideo')
  if (isReady) void pelDoloadRewardVideoADVux('lookvideo')
  else sayNoVideo()
  return isReady
}

/** From now on, reports each video that was watched for the task. */
export const watchTaskVideos = () =>
  on('onVideoComplete', async ({ type }) => {
    if (type !== 'lookvideo') return
    const isCredited = await pelDoaddTaskScoreVux('video')
    if (isCredited === undefined && uid()) H.toast(noReply)
  })

let isListening = false

/** Starts the task "watch a video" from any page. */
export function pelDotaskRouteVux() {
  if (!playTaskVideo() || isListening) return
  isListening = true
  watchTaskVideos()
}
