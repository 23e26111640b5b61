import { ref } from 'vue'
import { callServer, pelDoajaxRequestVux, toast } from '@/core'
import { engine, H, on, paramOf } from '@/engine/page'
import { useSubmit } from '@/kit'

/**
 * Lets the user into an office on the web, whose login page they have scanned. `base` is where that office takes calls;
 * `done` hears whether the user is in, and otherwise why not.
 */
export function useWebLogin(base: string, done: (isIn: boolean, msg: string) => void) {
  const lgtoken = String(paramOf('layer/home-login', 'mall-user/merchat-login').content ?? '').split(',')[1]
  /** Whether the code waits for the user's word. */
  const isReady = ref(false)

  /** They read first how it went. */
  const closeIn = (ms: number) => setTimeout(() => H.closeWin(), ms)

  async function userscan() {
    const reply = await pelDoajaxRequestVux(`${base}/login/userscan`, 'GET', { lgtoken })
    isReady.value = Boolean(reply?.code)
    // Whoever isn't logged in has been led to the login.
    if (isReady.value || engine.windowNames().includes('login')) return
    toast.fail(reply?.msg ?? '网络不给力，请重新扫码')
    closeIn(1000)
  }

  const { isBusy, submit } = useSubmit(async () => {
    if (!isReady.value) return
    const reply = await callServer(`${base}/login/useraction`, { type: 1, lgtoken }, 'GET')
    if (!reply) return
    isReady.value = false
    done(reply.code === 1, reply.msg)
  })

  void userscan()
  on('loginSuccessEvent', userscan)
  return { isReady, isBusy, submit, closeIn }
}
