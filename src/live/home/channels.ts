import * as icons from '@icons'

/** The two channels: short videos that anchors have published, and broadcasts that are on air. */
export const channels = {
  video: { name: '视频', icon: icons.videoFilled, design: 'video', frame: 'videolive/video-index-video-frame' },
  live: { name: '直播', icon: icons.liveFilled, design: 'anchor', frame: 'videolive/video-index-live-frame' },
}

export type Channel = keyof typeof channels
