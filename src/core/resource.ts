import { reactive } from 'vue'
import { H, type Plain } from '@/engine/page'
import { noReply, type Method } from './ask'
import { pelDoisNullVux } from './format'
import { keepFresh } from './fresh'
import { latest } from './latest'
import type { DataState } from './pager'
import { answerTo, isAnswer, isClosed, needsLogin, type ServerReply } from './request'

export interface Resource<T> {
  /** As the server last told it. Nothing as long as it isn't known, and when the server has none any more. */
  data: T | undefined
  /** For the footer that stands in its place, `<ListFooter v-else :state="card.footer" />`, or below a long text. */
  footer: Partial<DataState>
  /** Looks again. Gives what came of it, or of a later look that has overtaken this one. */
  load: () => Promise<T | undefined>
}

/** Whether no answer has come yet, though one may have got lost. */
export const isUnknown = ({ footer }: Resource<unknown>) => Boolean(footer.hasmore)

/** Whether the first answer is still on its way: then its place shows what will come. */
export const isAwaited = (one: Resource<unknown>) => isUnknown(one) && Boolean(one.footer.network)

export interface ResourceOptions<T, Data = T> {
  /** `call`: when the page calls `load`. */
  start?: 'now' | 'call'
  method?: Method
  /** It isn't looked for again by itself once it is known: what is typed over it stays. */
  once?: boolean
  /** Finds it in a reply, when it isn't just the data of a good one. */
  read?: (reply: ServerReply<Data>) => T | undefined
  /** What the page says when there is no such thing, in place of the server's words. */
  missing?: string
  /** It may be gone at the next look, such as an order: then a refusal counts, though it was known. */
  canVanish?: boolean
  /** The user reads in passing why a look that they asked for brings nothing. */
  isTold?: boolean
  /** Gets each answer, and what was known before. */
  onLook?: (data: T, before: T | undefined) => void
  /** Hears that a later look has brought something else, such as new sums: what stands beside it has changed, too. */
  onChange?: () => unknown
}

const dataOf = <T, Data>({ code, data }: ServerReply<Data>) =>
  code === 1 && !pelDoisNullVux(data) ? (data as unknown as T) : undefined

async function replyOf<Data>(coming: Promise<Data | undefined>) {
  const data = await coming
  if (data) return { code: 1, msg: '', data }
  return isClosed() ? 'session over' : undefined
}

const waiting = { network: true, hasmore: true, nodata: false, refusal: '' }

/**
 * One thing from the server, which is kept fresh. What is known stays on show meanwhile, and what didn't come is asked for
 * again. The fields may be a function, when they change. What takes more than one call comes from a function, which gives
 * nothing when no answer came.
 *
 *     const card = useResource<Card>('privilege_card/user')
 */
export function useResource<T, Data = T>(
  source: string | (() => Promise<Data | undefined>),
  fields: Plain | (() => Plain) = {},
  options: ResourceOptions<T, Data> = {},
): Resource<T> {
  const {
    start = 'now',
    method = 'GET',
    once,
    read = dataOf<T, Data>,
    missing,
    canVanish,
    isTold,
    onLook,
    onChange,
  } = options
  const state = reactive({ data: undefined, footer: { ...waiting, retry: load }, load }) as Resource<T>
  let isAsked = false
  /** What the thing on show was asked for with. */
  let shownFor = ''

  const look = latest(async () => {
    const asked = typeof fields === 'function' ? fields() : fields
    const answer = await (typeof source === 'string' ? answerTo<Data>(source, method, asked) : replyOf(source()))
    return { answer, query: JSON.stringify(asked) }
  })

  function refuse(refusal: string): undefined {
    state.data = undefined
    Object.assign(state.footer, { network: true, hasmore: false, nodata: true, refusal })
  }

  // Without a word: only who has asked for it is told that nothing came.
  const tellOutcome = keepFresh(() => isAsked && !(once && state.data) && hear())

  function load() {
    isAsked = true
    if (!state.data) Object.assign(state.footer, waiting)
    return hear(isTold)
  }

  let newest: Promise<T | undefined>
  const hear = (isTold = false) => (newest = take((words) => isTold && words && H.toast(words)))

  async function take(tell: (words: string) => unknown): Promise<T | undefined> {
    const outcome = await look()
    if (!outcome) return newest
    const { answer, query } = outcome
    tellOutcome(answer === 'session over' || isAnswer(answer))
    // What is known stays: whoever logs in as somebody else doesn't come back to this page.
    if (answer === 'session over') return state.data ? undefined : refuse(needsLogin)
    const { msg } = answer ?? {}
    if (!isAnswer(answer)) {
      tell(msg ?? noReply)
      if (!state.data) Object.assign(state.footer, { network: false, refusal: msg ?? '' })
      return
    }
    const found = read(answer)
    if (found === undefined) {
      const refusal = missing ?? (answer.code === 1 ? '' : answer.msg)
      tell(refusal)
      if (state.data && !canVanish && answer.code !== 1) return
      return refuse(refusal)
    }
    const before = state.data
    state.data = found
    Object.assign(state.footer, waiting, { hasmore: false })
    onLook?.(found, before)
    if (onChange && before && query === shownFor && JSON.stringify(found) !== JSON.stringify(before)) onChange()
    shownFor = query
    return found
  }

  if (start === 'now') void load()
  return state
}
