import { reactive } from 'vue'
import { isInReview, pelDoisNullVux, setting, uid } from '@/core'
import { storage } from '@/engine/page'

/** The bars at the home page's lower edge that ask for a login or for the channel authorisation. */
export function usePrompts() {
  const prompts = reactive({
    needsChannel: false,
    needsLogin: false,
    refresh() {
      if (isInReview()) return
      const { isHomeChannel, isHomeLogin } = setting().base ?? {}
      prompts.needsLogin = Number(isHomeLogin) === 1 && !uid()
      prompts.needsChannel = Number(isHomeChannel) === 1 && Boolean(uid()) && pelDoisNullVux(storage.get('relationId'))
    },
  })
  return prompts
}
