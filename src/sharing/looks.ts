/*
 * Holds the looks of share buttons as plain constants. Looks that belong together take their
 * colour from `channelLooks`, so a change there reaches the robot's buttons as well.
 */
import * as icons from '@icons'
import type { ShareChannel } from './channels'

/** The name, the icon and the colour of a share button. */
export interface Look {
  name: string
  icon: string
  color: string
}

/**
 * `Record` demands an entry for each channel, so a new `ShareChannel` without a look doesn't
 * compile.
 */
export const channelLooks: Record<ShareChannel, Look> = {
  wxFriend: { name: '微信好友', icon: icons.wechat, color: '#2aae3f' },
  wxCircle: { name: '微信朋友圈', icon: icons.momentsFilled, color: '#35b558' },
  xinLang: { name: '新浪微博', icon: icons.weibo, color: '#e8403a' },
  qqZone: { name: 'QQ空间', icon: icons.starFilled, color: '#f0b429' },
  qqFriend: { name: 'QQ好友', icon: icons.qq, color: '#2f9be9' },
}

/** The two targets of the posting robot. */
export const groupLook: Look = { name: '微信群', icon: icons.groupFilled, color: channelLooks.wxFriend.color }
/**
 * `name` has to follow the spread, or the longer name would win.
 */
export const momentsLook: Look = { ...channelLooks.wxCircle, name: '朋友圈' }

export const programLook: Look = { name: '小程序', icon: icons.miniProgram, color: '#4a7bf0' }
export const albumLook: Look = { name: '保存至相册', icon: icons.download, color: '#ff7a3d' }
