import { engine, H, on } from '@/engine/page'
import { pelDoloadRewardVideoADVux, rewardPlacement } from './adverts'
import { uid, type Value } from './globals'
import { pelDoajaxRequestVux } from './request'
import { toast } from './toast'

/** Reports a finished task. The promise and `callback` tell whether the server credited it; no reply is no answer. */
export async function pelDoaddTaskScoreVux(type: string, callback?: (isCredited: boolean) => void): Promise<boolean> {
  const fields = { uid: uid(), type }
  const reply = await pelDoajaxRequestVux<{ msg: string; score: Value }>('user_score/taskCenter', 'GET', fields)
  if (!reply) return false
  const isCredited = reply.code === 1
  if (isCredited) {
    H.sendEvent('taskNumChange')
    toast.addscore({ msg: reply.data.msg, score: `+${reply.data.score}积分` })
  }
  callback?.(isCredited)
  return isCredited
}

let isListening = false

/** The task of watching a video. */
export function pelDotaskRouteVux() {
  const { systemType, systemVersion } = engine.device.facts
  // The advert network's video player fails on this version.
  const isUnable = systemType === 'android' && systemVersion === '11'
  if (isUnable || !rewardPlacement('lookvideo')) return H.toast('视频加载失败')

  if (!isListening) {
    isListening = true
    on<{ type: string }>('onVideoComplete', ({ type }) => {
      if (type === 'lookvideo') void pelDoaddTaskScoreVux('video')
    })
  }
  void pelDoloadRewardVideoADVux('lookvideo')
}
