import { engine } from '@/engine/page'
import type { AppName } from '@/engine/device/types'
import type { SharedContent, ShareResult } from '@/engine/partners/types'
import { pelDoopenLayerNoticeVux } from '@/core'
import { isInstalled, say, shareSuccess, type TaskKey } from './apps'
import { channelLooks } from './looks'
import { QQPlus, wechat, weibo } from './sdk'

/** Where a share goes: a WeChat chat or Moments, a QQ friend or Qzone, or Sina Weibo. */
export type ShareChannel = 'wxFriend' | 'wxCircle' | 'qqFriend' | 'qqZone' | 'xinLang'

interface Channel {
  /** The app that takes several files at once. */
  app: AppName
  /** Hands them over as the phone's own share button does. */
  hand(content: SharedContent): Promise<ShareResult>
  /** Shares one text or one picture through the SDK. */
  send(kind: 'text' | 'image', text: string, img: string, taskType: TaskKey): Promise<void>
}

const channels: Record<ShareChannel, Channel> = {
  wxFriend: {
    app: 'wechat',
    hand: (content) => engine.partners.wechat.share('session', content),
    send: (kind, text, img, taskType) => wechat('session', kind, '', text, '', img, 1, taskType),
  },
  wxCircle: {
    app: 'wechat',
    hand: (content) => engine.partners.wechat.share('timeline', content),
    send: (kind, text, img, taskType) => wechat('timeline', kind, '', text, '', img, 1, taskType),
  },
  qqFriend: {
    app: 'qq',
    hand: (content) => engine.partners.qq.share('QFriend', content),
    send: (kind, text, img, taskType) => QQPlus('QFriend', kind, '', text, '', img, taskType),
  },
  qqZone: {
    app: 'qzone',
    hand: (content) => engine.partners.qq.share('QZone', content),
    send: (kind, text, img, taskType) => QQPlus('QZone', kind, '', text, '', img, taskType),
  },
  xinLang: {
    app: 'weibo',
    hand: (content) => engine.partners.weibo.share(content),
    send: (kind, text, img, taskType) => weibo(kind, '', text, '', img, 1, taskType),
  },
}

/** Outside pages name channels too, so any text may come. */
const find = (channel: string): Channel | undefined =>
  Object.hasOwn(channels, channel) ? channels[channel as ShareChannel] : undefined

/** One picture. */
export const oneImage = async (channel: string, img: string, _istbimg?: number | string, taskType: TaskKey = '') =>
  find(channel)?.send('image', '', img, taskType)

/** The task of sharing the app. */
const textTask = 2

/** One text. */
export const oneText = async (channel: string, text: string) => find(channel)?.send('text', text, '', textTask)

/** Several pictures with a text. They are files of the app, their paths joined by ",". */
export async function inShareImages(images: string, description: string, channel: string, taskType: TaskKey = '') {
  const target = find(channel)
  if (!target || !isInstalled(target.app)) return
  // Moments takes one picture from other apps; more than that the user puts in by hand.
  if (channel === 'wxCircle') return pelDoopenLayerNoticeVux({ type: 'share', description: '', img: '' })
  await inShareImg(images, description, channel, taskType)
}

/** The same without a look whether the app is there. */
export async function inShareImg(images: string, description: string, channel: string, taskType: TaskKey = '') {
  const result = await find(channel)?.hand({ text: description, pictures: images.split(',') })
  if (result?.ok) shareSuccess(taskType)
  else if (result) say('分享失败')
}

export async function inShareText(text: string, channel: string) {
  const result = await find(channel)?.hand({ text })
  if (result) say(result.ok ? '分享成功' : '分享失败')
}

/** Lets the user choose the app. */
export async function shareActionImg(images: string) {
  const there = (Object.keys(channels) as ShareChannel[]).filter((id) => engine.device.apps.installed(channels[id].app))
  const buttons = there.map((id) => channelLooks[id].name)
  const choice = await engine.actionSheet({ title: '分享到', buttons, cancel: '取消' })
  if (choice >= 0) await channels[there[choice]].hand({ pictures: images.split(',') })
}
