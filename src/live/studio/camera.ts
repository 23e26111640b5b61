import { reactive } from 'vue'
import { engine, H } from '@/engine/page'
import type { Beauty } from '@/engine/partners/types'

/** The window below the room shows the picture, and takes these orders. */
const order = (name: string, ...args: boolean[]) => H.execScript('', '', name, ...args)

export const switchCamera = () => order('pelDoswcameraVux')

const commands = { mirror: 'pelDoopenmiroorVux', mute: 'pelDoopenmicrophoneVux', flash: 'pelDoopenFlashVux' }

/** What can be switched on and off. */
export function useSwitches() {
  const state = reactive({ mirror: false, mute: false, flash: false })
  function flip(which: keyof typeof state) {
    state[which] = !state[which]
    order(commands[which], state[which])
  }
  return { state, flip }
}

/** How anchors can make themselves look, in the order in which it is offered. */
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
