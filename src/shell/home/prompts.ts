import { reactive } from 'vue'
import { isInReview, isOn, setting, stored, uid } from '@/core'

/** Whether the home page asks for a login or for the channel authorisation. */
export function usePrompts() {
  const prompts = reactive({
    needsChannel: false,
    needsLogin: false,
    refresh() {
      if (isInReview()) return
      const { isHomeChannel, isHomeLogin } = setting().base ?? {}
      prompts.needsLogin = isOn(isHomeLogin) && !uid()
      prompts.needsChannel = isOn(isHomeChannel) && Boolean(uid()) && !stored('relationId')
    },
  })
  return prompts
}

export type Prompts = ReturnType<typeof usePrompts>
