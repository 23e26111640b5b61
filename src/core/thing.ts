import { reactive } from 'vue'
import { on, type Plain } from '@/engine/page'
import type { Method } from './ask'
import { pelDoisNullVux } from './format'
import { latest } from './latest'
import type { DataState } from './pager'
import { answerTo, needsLogin } from './request'

export interface Thing<T> {
  /** As the server last told it. Nothing as long as it isn't known, and when there is no such thing any more. */
  thing: T | undefined
  /** For the footer that stands in its place: `<ListFooter v-else :state="card.footer" />`. */
  footer: Partial<DataState>
  /** Looks again. Gives what came of it, or nothing when nothing did or a later look has overtaken this one. */
  load: () => Promise<T | undefined>
}

export interface ThingOptions<T> {
  /** `call`: when the page calls `load`. */
  start?: 'now' | 'call'
  method?: Method
  /** What is typed over it stays: it isn't looked for again by itself once it is known. */
  isForm?: boolean
  /** Gets each answer, and what was known before. */
  onLook?: (thing: T, before: T | undefined) => void
}

const waiting = { network: true, hasmore: true, nodata: false, refusal: '' }

/**
 * One thing from the server. What is known stays on show while a login, a returning connection or a return to the page
 * makes it look again. The fields may be a function, when they change.
 *
 *     const card = useThing<Card>('privilege_card/user')
 */
export function useThing<T>(url: string, fields: Plain | (() => Plain) = {}, options: ThingOptions<T> = {}): Thing<T> {
  const { start = 'now', method = 'GET', isForm, onLook } = options
  const state = reactive({ thing: undefined, footer: { ...waiting, retry: load }, load }) as Thing<T>
  let isAsked = false

  const look = latest(async () => {
    const answer = await answerTo<T>(url, method, typeof fields === 'function' ? fields() : fields)
    return { answer }
  })

  function refuse(refusal: string): undefined {
    state.thing = undefined
    Object.assign(state.footer, { hasmore: false, nodata: true, refusal })
  }

  async function load() {
    isAsked = true
    if (!state.thing) Object.assign(state.footer, waiting)
    const outcome = await look()
    if (!outcome) return
    const { answer } = outcome
    // What is known stays: whoever logs in as somebody else doesn't come back to this page.
    if (!answer || answer === 'session over') {
      if (state.thing) return
      if (answer) return refuse(needsLogin)
      return void (state.footer.network = false)
    }
    if (answer.code !== 1 || pelDoisNullVux(answer.data)) return refuse(answer.code === 1 ? '' : answer.msg)
    const before = state.thing
    state.thing = answer.data
    onLook?.(answer.data, before)
    return answer.data
  }

  const lookAgain = () => void (isAsked && !(isForm && state.thing) && load())
  for (const news of ['loginSuccessEvent', 'online', 'viewappear', 'unanswered'] as const) on(news, lookAgain)

  if (start === 'now') void load()
  return state
}
