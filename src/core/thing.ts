import { reactive } from 'vue'
import { on, type Plain } from '@/engine/page'
import type { Method } from './ask'
import { isShownToday } from './daily'
import { pelDoisNullVux } from './format'
import { latest } from './latest'
import type { DataState } from './pager'
import { answerTo, needsLogin, type ServerReply } from './request'

export interface Thing<T> {
  /** As the server last told it. Nothing as long as it isn't known, and when the server has none any more. */
  thing: T | undefined
  /** For the footer that stands in its place, `<ListFooter v-else :state="card.footer" />`, or below a long text. */
  footer: Partial<DataState>
  /** Looks again. Gives what came of it, or nothing when nothing did or a later look has overtaken this one. */
  load: () => Promise<T | undefined>
}

/** Whether the first answer is still on its way: then its place shows what will come. */
export const isAwaited = ({ footer }: Thing<unknown>) => Boolean(footer.hasmore && footer.network)

export interface ThingOptions<T, Data = T> {
  /** `call`: when the page calls `load`. */
  start?: 'now' | 'call'
  method?: Method
  /** What is typed over it stays: it isn't looked for again by itself once it is known. */
  isForm?: boolean
  /** Finds it in a reply, when it isn't just the data of a good one. */
  read?: (reply: ServerReply<Data>) => T | undefined
  /** What the page says when there is no such thing, in place of the server's words. */
  missing?: string
  /** It may be gone at the next look, such as an order: then a refusal counts, though it was known. */
  canVanish?: boolean
  /** Gets each answer, and what was known before. */
  onLook?: (thing: T, before: T | undefined) => void
}

const dataOf = <T, Data>({ code, data }: ServerReply<Data>) =>
  code === 1 && !pelDoisNullVux(data) ? (data as unknown as T) : undefined

const waiting = { network: true, hasmore: true, nodata: false, refusal: '' }

/**
 * One thing from the server. What is known stays on show while a login, a returning connection or a return to the page
 * makes it look again, and so does a new day. The fields may be a function, when they change.
 *
 *     const card = useThing<Card>('privilege_card/user')
 */
export function useThing<T, Data = T>(
  url: string,
  fields: Plain | (() => Plain) = {},
  options: ThingOptions<T, Data> = {},
): Thing<T> {
  const { start = 'now', method = 'GET', isForm, read = dataOf<T, Data>, missing, canVanish, onLook } = options
  const state = reactive({ thing: undefined, footer: { ...waiting, retry: load }, load }) as Thing<T>
  /** When it was last asked for, in milliseconds; never is 0. */
  let asked = 0

  const look = latest(async () => {
    const answer = await answerTo<Data>(url, method, typeof fields === 'function' ? fields() : fields)
    return { answer }
  })

  function refuse(refusal: string): undefined {
    state.thing = undefined
    Object.assign(state.footer, { hasmore: false, nodata: true, refusal })
  }

  async function load() {
    asked = Date.now()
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
    const found = read(answer)
    if (found === undefined) {
      // A server that is busy refuses, too.
      if (state.thing && !canVanish && answer.code !== 1) return
      return refuse(missing ?? (answer.code === 1 ? '' : answer.msg))
    }
    const before = state.thing
    state.thing = found
    Object.assign(state.footer, waiting, { hasmore: false })
    onLook?.(found, before)
    return found
  }

  const lookAgain = () => void (asked && !(isForm && state.thing) && load())
  for (const news of ['loginSuccessEvent', 'online', 'viewappear', 'unanswered', 'purchaseRefused'] as const)
    on(news, lookAgain)
  // Who comes back to the app on another day finds what there is then.
  on('resume', () => isShownToday(asked) || lookAgain())

  if (start === 'now') void load()
  return state
}
