import { engine } from '@/engine/page'
import type { AppName } from '@/engine/device/types'
import type { SharedContent, ShareResult } from '@/engine/partners/types'
import { pelDoopenLayerNoticeVux } from '@/core'
import { requireApp, notify, shareSuccess, type TaskKey } from './apps'
import { channelLooks } from './looks'
import { QQPlus, wechat, weibo } from './sdk'

/** The targets of a share: a WeChat chat or Moments, a QQ friend or Qzone, or Sina Weibo. */
export type ShareChannel = 'wxFriend' | 'wxCircle' | 'qqFriend' | 'qqZone' | 'xinLang'

interface Channel {
  /** The app that has to be installed to share several files. */
  app: AppName
  /** Shares files and texts through the phone's own share function. */
  shareFiles(content: SharedContent): Promise<ShareResult>
  /** Shares one text or one picture through the SDK. */
  shareBySdk(kind: 'text' | 'image', text: string, img: string, taskType: TaskKey): Promise<void>
}

const channels: Record<ShareChannel, Channel> = {
  wxFriend: {
    app: 'wechat',
    shareFiles: (content) => engine.partners.wechat.share('session', content),
    shareBySdk: (kind, text, img, taskType) => wechat('session', kind, '', text, '', img, 1, taskType),
  },
  wxCircle: {
    app: 'wechat',
    shareFiles: (content) => engine.partners.wechat.share('timeline', content),
    shareBySdk: (kind, text, img, taskType) => wechat('timeline', kind, '', text, '', img, 1, taskType),
  },
  qqFriend: {
    app: 'qq',
    shareFiles: (content) => engine.partners.qq.share('QFriend', content),
    shareBySdk: (kind, text, img, taskType) => QQPlus('QFriend', kind, '', text, '', img, taskType),
  },
  qqZone: {
    app: 'qzone',
    shareFiles: (content) => engine.partners.qq.share('QZone', content),
    shareBySdk: (kind, text, img, taskType) => QQPlus('QZone', kind, '', text, '', img, taskType),
  },
  xinLang: {
    app: 'weibo',
    shareFiles: (content) => engine.partners.weibo.share(content),
    shareBySdk: (kind, text, img, taskType) => weibo(kind, '', text, '', img, 1, taskType),
  },
}

/** Finds a channel. It may be `undefined`, as web pages of other people also name channels. */
const channelOf = (channel: string): Channel | undefined =>
  Object.hasOwn(channels, channel) ? channels[channel as ShareChannel] : undefined

/** Shares one picture. */
export const oneImage = async (channel: string, img: string, _istbimg?: number | string, taskType: TaskKey = '') =>
  channelOf(channel)?.shareBySdk('image', '', img, taskType)

/** The id of the task "share the app". */
const textTask = 2

/** Shares one text. */
export const oneText = async (channel: string, text: string) =>
  channelOf(channel)?.shareBySdk('text', text, '', textTask)

/** Shares several pictures with a text. `images` has the paths of files of the app, separated by ",". */
export async function inShareImages(images: string, description: string, channel: string, taskType: TaskKey = '') {
  const target = channelOf(channel)
  if (!target || !requireApp(target.app)) return
  // Moments accepts only one picture from other apps. The user has to add several by hand.
  if (channel === 'wxCircle') return pelDoopenLayerNoticeVux({ type: 'share', description: '', img: '' })
  await inShareImg(images, description, channel, taskType)
}

/** Like `inShareImages`, but without checking whether the app is installed. */
export async function inShareImg(images: string, description: string, channel: string, taskType: TaskKey = '') {
  const result = await channelOf(channel)?.shareFiles({ text: description, pictures: images.split(',') })
  if (result?.ok) shareSuccess(taskType)
  else if (result) notify('分享失败')
}

export async function inShareText(text: string, channel: string) {
  const result = await channelOf(channel)?.shareFiles({ text })
  if (result) notify(result.ok ? '分享成功' : '分享失败')
}

/** Lets the user choose the app to which the pictures are shared. */
export async function shareActionImg(images: string) {
  const installed = (Object.keys(channels) as ShareChannel[]).filter((id) =>
    engine.device.apps.installed(channels[id].app),
  )
  const buttons = installed.map((id) => channelLooks[id].name)
  const choice = await engine.actionSheet({ title: '分享到', buttons, cancel: '取消' })
  if (choice >= 0) await channels[installed[choice]].shareFiles({ pictures: images.split(',') })
}
