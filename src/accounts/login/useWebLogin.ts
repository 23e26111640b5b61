import { ref } from 'vue'
import { callServer, pelDoajaxRequestVux, toast, uid } from '@/core'
import { engine, H, on, paramOf } from '@/engine/page'
import { useSubmit } from '@/kit'

/**
 * Logs the user into a web office after they have scanned the code on its login page. `base` is the path of the
 * office's endpoints. `done` is called with whether the user is logged in, and with the server's message.
 */
export function useWebLogin(base: string, done: (isLoggedIn: boolean, msg: string) => void) {
  const lgtoken = String(paramOf('layer/home-login', 'mall-user/merchat-login').content ?? '').split(',')[1]
  /** Whether the code is valid, and the user can confirm the login. */
  const isReady = ref(false)

  /** Closes the page after a while, so that the user can read the message. */
  const closeIn = (ms: number) => setTimeout(() => H.closeWin(), ms)

  async function userscan() {
    const reply = await pelDoajaxRequestVux(`${base}/login/userscan`, 'GET', { lgtoken })
    isReady.value = Boolean(reply?.code)
    // If the user isn't logged in to the app, the login window is open now.
    if (isReady.value || engine.windowNames().includes('login')) return
    toast.fail(reply?.msg ?? '网络不给力，请重新扫码')
    closeIn(1000)
  }

  const { isBusy, submit } = useSubmit(async () => {
    // The user has closed the login, which the first call had opened. This call opens it again.
    if (!uid()) return userscan()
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
