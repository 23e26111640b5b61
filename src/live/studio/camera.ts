import { reactive } from 'vue'
import { engine, H } from '@/engine/page'
import type { Beauty } from '@/engine/partners/types'

/** Calls a function of the window below, which has the camera. */
const command = (name: string, ...args: boolean[]) => H.execScript('', '', name, ...args)

export const switchCamera = () => command('pelDoswcameraVux')

const commands = { mirror: 'pelDoopenmiroorVux', mute: 'pelDoopenmicrophoneVux', flash: 'pelDoopenFlashVux' }

/** The switches for mirror, microphone and light. Each change is sent to the window below, which has the camera. */
export function useSwitches() {
  const state = reactive({ mirror: false, mute: false, flash: false })
  function flip(which: keyof typeof state) {
    state[which] = !state[which]
    command(commands[which], state[which])
  }
  return { state, flip }
}

/** The beauty settings, in the order in which they are offered. */
export const retouches: { label: string; key: keyof Beauty; least: number }[] = [
  { label: '美白', key: 'whitening', least: 0 },
  { label: '磨皮', key: 'smoothing', least: 0 },
  { label: '红润', key: 'ruddiness', least: 1 },
  { label: '瘦脸', key: 'faceSlimming', least: 0 },
  { label: '收下巴', key: 'faceShortening', least: 1 },
  { label: '腮红度', key: 'cheekBlush', least: 1 },
  { label: '大眼', key: 'eyeEnlarging', least: 1 },
]

export function useBeauty() {
  const beauty = reactive(Object.fromEntries(retouches.map(({ key }) => [key, 50])) as unknown as Beauty)
  const apply = () => engine.partners.livePusher.setBeauty({ ...beauty })
  return { beauty, apply }
}
