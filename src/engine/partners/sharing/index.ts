import { inOtherApp } from '../../device/apps/in-other-app'
import { knownApps } from '../../device/apps/known'
import type { Files } from '../../device/types'
import type { PhoneContext } from '../../phone/world'
import type { SharedContent, ShareResult } from '../types'
import ShareSheet from './ShareSheet.vue'

type Outcome = 'shared' | 'cancelled' | 'failed'

const results: Record<Outcome, ShareResult> = {
  shared: { ok: true },
  cancelled: { ok: false, code: 2, msg: '已取消' },
  failed: { ok: false, code: 3, msg: '分享失败' },
}

/** Shares something with another app. A sheet shows the user what that app gets. */
export function createSharing(context: PhoneContext, files: Files) {
  const { chrome, settings, siteUrl } = context
  const addressOf = (path: string) => files.url(path) || new URL(path, siteUrl).href

  return async (name: 'wechat' | 'qq' | 'weibo', target: string, thing: SharedContent): Promise<ShareResult> => {
    const app = knownApps[name]
    if (!settings.apps[name]) return { ok: false, code: 0, msg: `未安装${app.name}` }
    const shown: SharedContent = {
      ...thing,
      pictures: thing.pictures?.map(addressOf),
      thumb: thing.thumb && addressOf(thing.thumb),
      video: thing.video && addressOf(thing.video),
    }
    const outcome = await inOtherApp<Outcome>(context, async () =>
      settings.share === 'ask'
        ? chrome.present(ShareSheet, { app, target, thing: shown }, 'cancelled')
        : settings.share,
    )
    return results[outcome]
  }
}

export type Share = ReturnType<typeof createSharing>
