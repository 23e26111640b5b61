import { callServer, reading, type ServerReply } from '@/core'
import { H, type Plain } from '@/engine/page'
import { useSubmit } from '../submit'

interface Saving<T> {
  method?: 'GET' | 'POST'
  /** What a good reply changes elsewhere. A form for which it wasn't good enough gives `false`, and stays open. */
  done?: (reply: ServerReply<T>) => unknown
  /** What the user does here, in a word, for an answer that has no text of its own. */
  what?: string
  /** Milliseconds in which the user reads the answer before the window closes. */
  stay?: number
  /** How the form ends, when not by closing its window. */
  close?: () => void
}

/**
 * Saves what a form holds. It goes out once, however often the button is tapped; the user reads the server's answer, and
 * after a good one the window closes. After any other the form is as it was, to be sent again.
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
    // At once: whoever goes back before the window closes finds the news too.
    if (done?.(reply) === false) return
    await reading(stay)
    close()
  })
  return { isBusy, save }
}
