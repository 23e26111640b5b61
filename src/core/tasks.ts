import { H, on } from '@/engine/page'
import { hasRewardVideo, pelDoloadRewardVideoADVux, sayNoVideo } from './adverts'
import { noReply, sendSurely } from './ask'
import { uid, type Value } from './globals'
import { toast } from './toast'

/**
 * Reports a finished task and tells whether the server credited it; nothing when no reply came. Who waits for the answer, and
 * can ask again, takes another way to `send` it.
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
 * Plays the video of a task, if there is one. `onVideoComplete` with the type `lookvideo` tells that it counts as watched.
 */
export function playTaskVideo(): boolean {
  const isReady = hasRewardVideo('lookvideo')
  if (isReady) void pelDoloadRewardVideoADVux('lookvideo')
  else sayNoVideo()
  return isReady
}

/** Reports the videos that are watched from now on. */
export const watchTaskVideos = () =>
  on('onVideoComplete', async ({ type }) => {
    if (type !== 'lookvideo') return
    const isCredited = await pelDoaddTaskScoreVux('video')
    if (isCredited === undefined && uid()) H.toast(noReply)
  })

let isListening = false

/** The task of watching a video, from a page that isn't about tasks. */
export function pelDotaskRouteVux() {
  if (!playTaskVideo() || isListening) return
  isListening = true
  watchTaskVideos()
}
