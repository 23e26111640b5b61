import { reactive } from 'vue'
import { H, type Plain } from '@/engine/page'
import { noReply, type Method } from './ask'
import { pelDoisNullVux } from './format'
import { keepFresh } from './fresh'
import { latest } from './latest'
import type { DataState } from './list'
import { answerTo, failureOf, isAnswer, lacksLogin, type ServerReply } from './request'

export interface Resource<T> {
  /** The latest data from the server. `undefined` until it has come, and when the server has none any more. */
  data: T | undefined
  /**
   * The state for `<ListFooter v-else :state="card.footer" />`, which is shown in its place until the data has come.
   */
  footer: Partial<DataState>
  /**
   * Loads the data again. Resolves to the data. If another load has begun in the meantime, resolves to the data of that one.
   */
  load: () => Promise<T | undefined>
}

/** Whether no answer has come yet. */
export const isUnknown = ({ footer }: Resource<unknown>) => Boolean(footer.hasmore)

/** Whether the first call is still running. The page shows a skeleton then. */
export const isAwaited = (one: Resource<unknown>) => isUnknown(one) && Boolean(one.footer.network)

export interface ResourceOptions<T, Data = T> {
  /** `call`: starts when the page calls `load`. */
  start?: 'now' | 'call'
  method?: Method
  /** After the data has come, it isn't loaded again by itself. For forms, which keep the user's changes. */
  once?: boolean
  /** Takes the data out of a reply. By default it is the `data` of a good reply. */
  read?: (reply: ServerReply<Data>) => T | undefined
  /** The text when there is no data, instead of the server's. */
  missing?: string
  /** The data may disappear, such as a deleted order. Then a refusal removes it from the page. */
  canVanish?: boolean
  /** `load` tells the user when it fails. */
  isTold?: boolean
  /** Called with each answer, and with the data before. */
  onData?: (data: T, before: T | undefined) => void
  /** Called when a later load has brought other data for the same fields. */
  onChange?: () => unknown
}

const dataOf = <T, Data>({ code, data }: ServerReply<Data>) =>
  code === 1 && !pelDoisNullVux(data) ? (data as unknown as T) : undefined

async function replyOf<Data>(coming: Promise<Data | null | undefined>) {
  const data = await coming
  if (data !== undefined) return { code: 1, msg: '', data: data as Data }
  return lacksLogin() ? 'session over' : undefined
}

const waiting = { network: true, hasmore: true, nodata: false, refusal: '' }

/**
 * Data from the server, which is kept fresh. The page goes on showing it while it is loaded again, and a call without
 * an answer is repeated. `fields` is a function if they change. `source` may be a function for data that needs several
 * calls. It resolves to `null` when the server has no data, and to `undefined` when no answer came.
 *
 *     const card = useResource<Card>('privilege_card/user')
 */
export function useResource<T, Data = T>(
  source: string | (() => Promise<Data | null | undefined>),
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
    onData,
    onChange,
  } = options
  const state = reactive({ data: undefined, footer: { ...waiting, retry: load }, load }) as Resource<T>
  let isAsked = false
  /** The fields of the data on show. */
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

  // The user is only told of failures of `load`.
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
    // The data stays on the page: if somebody else logs in, the page closes.
    if (!isAnswer(answer)) {
      const failure = failureOf(answer)
      if (answer !== 'session over') tell(failure.refusal || noReply)
      if (!state.data) Object.assign(state.footer, failure)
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
    onData?.(found, before)
    if (onChange && before && query === shownFor && JSON.stringify(found) !== JSON.stringify(before)) onChange()
    shownFor = query
    return found
  }

  if (start === 'now') void load()
  return state
}
