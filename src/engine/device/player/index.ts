import type { PhoneContext } from '../../phone/world'
import type { Files, Player } from '../types'
import VideoPlayer from './VideoPlayer.vue'

export const createPlayer = ({ chrome }: Pick<PhoneContext, 'chrome'>, files: Files): Player => ({
  play: ({ title, video }) => chrome.present(VideoPlayer, { title, address: files.url(video) || video }, undefined),
})
