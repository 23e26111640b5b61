import { callServer, reading, type ServerReply } from '@/core'
import { H, type Plain } from '@/engine/page'
import { useSubmit } from '../submit'

interface Saving<T> {
  method?: 'GET' | 'POST'
  /** Runs after a good reply, to tell other pages. The form stays open if it returns `false`. */
  done?: (reply: ServerReply<T>) => unknown
  /** Names the action, such as 保存, in messages for replies that have no text. */
  what?: string
  /** How many milliseconds the message is shown before the window closes. */
  stay?: number
  /** Replaces the closing of the window. */
  close?: () => void
}

/**
 * Sends a form. Further taps are ignored while it is sent. The user sees the server's message. After a good reply the
 * window closes; after any other the form stays as it is and can be sent again.
 *
 *     const { isBusy, save } = useSave('user/payPassword', () => ({ payPassword: digits.value, code: code.value }), {
 *       done: () => H.sendEvent('siteSuccess'),
 *     })
 */
export function useSave<T = unknown>(
  url: string,
  fields: () => Plain,
  { method, done, what = '保存', stay = 1000, close = () => H.closeWin() }: Saving<T> = {},
) {
  const { isBusy, submit: save } = useSubmit(async () => {
    const reply = await callServer<T>(url, fields(), method)
    if (!reply) return
    const isGood = reply.code === 1
    H.toast(reply.msg || what + (isGood ? '成功' : '失败'))
    if (!isGood) return
    // Before the pause: the user may go back at once, and the page below should be up to date.
    if (done?.(reply) === false) return
    await reading(stay)
    close()
  })
  return { isBusy, save }
}
