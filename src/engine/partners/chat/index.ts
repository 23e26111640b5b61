import type { PhoneContext } from '../../phone/world'
import type { Chat } from '../types'
import ChatScreen from './ChatScreen.vue'

export function createChat({ chrome }: PhoneContext): Chat {
  let account = ''
  let titleColor = ''
  return {
    async init(appKey) {
      account = appKey
      return appKey !== ''
    },
    setTitleColor: (color) => void (titleColor = color),
    show({ agentId, customer }) {
      void chrome.present(ChatScreen, { store: `chat:${account}:${agentId}:${customer}`, titleColor }, undefined)
    },
  }
}
