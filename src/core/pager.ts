import { reactive } from 'vue'
import { engine, H, on, type Plain } from '@/engine/page'
import { noReply } from './ask'
import { userNews, whenOld } from './fresh'
import { latest } from './latest'
import type { DataState, ListOptions, ListPageState } from './list'
import { isInFront } from './open'
import { answerTo, failureOf, isAnswer, type ServerReply } from './request'
import { afterLast, identityOf, indexOfRow, readPage, rowsAfter, updateRows } from './rows'
import { patiently, seen } from './wait'

export type { DataState, ListOptions, ListPageState } from './list'

const fresh = { network: true, hasmore: true, nodata: false, totop: false, refusal: '' }

/**
 * When the user returns, or a message arrives, at most so many pages are loaded again. A list that is longer stays as it is,
 * unless its page calls `refresh`.
 */
const pagesOnReturn = 5

const lists = new WeakMap<object, ListPageState>()

/** The list whose footer has this state. */
export const pageList = (datastate: Partial<DataState>) => lists.get(datastate)

/** Rows may come, go and move until the user touches the page. */
let mayMove = true
addEventListener('pointerdown', () => (mayMove = false), { capture: true })

interface Query {
  url: string
  fields: Plain
  /** The page to ask for next. 1: all rows have to be loaded, from the first page on. 0: no more pages follow. */
  next: number
}

const isSame = (one: Query, other: Query) =>
  one.url === other.url && JSON.stringify(one.fields) === JSON.stringify(other.fields)

/**
 * A list that the server sends page by page. One page is always fetched ahead, so that scrolling on shows it at once.
 *
 *     const notices = createList<Notice>({ url: 'push_log/getPushLog', path: 'data' })
 *
 * `load` does all the loading, and only its latest run counts. It changes the page once everything has come. If something
 * doesn't come, `next` still says what is missing.
 */
export function createList<T = Plain>(options: ListOptions<T>): ListPageState<T> {
  const { start = 'now', method = 'GET', datastate, onFirstReply, isCatalogue, ...settings } = options
  const state = reactive({
    url: '',
    path: '',
    pageSize: 20,
    list: [],
    ...settings,
    parameter: { ...settings.parameter },
    page: 0,
    dataNext: [],
    dataLock: true,
    datastate: { ...fresh, retry: () => restart(), ...datastate },
    isSettled: false,
    isSwitching: false,
    restart,
    refresh,
    more,
    change,
    remove,
  }) as ListPageState<T>
  lists.set(state.datastate, state as ListPageState)

  let asked: Query = { url: '', fields: {}, next: 0 }
  /** The query whose rows are on show. It is another one than `asked`, or none, until the answer to that has come. */
  let shown: Query | undefined

  const ask = latest(async ({ url, fields }: Query, page: number, before: T[]) => ({
    answer: await answerTo(url, method, { ...fields, ...(page > 1 && afterLast(before)), page }),
  }))

  function restart(changes: Plain = {}) {
    state.parameter = { ...state.parameter, ...changes }
    return begin()
  }

  function begin() {
    asked = { url: state.url, fields: { ...state.parameter }, next: 1 }
    state.isSwitching = shown !== undefined && !isSame(asked, shown)
    Object.assign(state.datastate, fresh)
    return load()
  }

  /** Loads the first page of a new query, or all rows on show once more, or the page after them. */
  async function load(): Promise<ServerReply | undefined> {
    const query = asked
    const isNew = query !== shown
    const isNext = query.next > 1
    const wanted = () => (isNew || isNext ? 1 : state.list.length)
    const rows: T[] = []
    let first: ServerReply | undefined
    let page = { rows, next: query.next }
    state.dataLock = false
    do {
      state.page = page.next
      const before = isNext ? state.list : rows
      const come = await ask(query, state.page, before)
      if (!come) return
      if (!isAnswer(come.answer)) return fail(come.answer)
      first ??= come.answer
      page = readPage<T>(come.answer, state.page, before, state)
      rows.push(...page.rows)
    } while (page.next && page.rows.length && rows.length < wanted())

    tellOutcome(true)
    shown = query
    query.next = page.next
    if (isNext) state.dataNext = rows
    else if (isNew) Object.assign(state, { list: rows, dataNext: [] })
    else renew(rows)
    settle()
    if (isNext) return
    if (first.code === 1) onFirstReply?.(first)
    goOn()
    return first
  }

  /**
   * While the user is busy with the rows they keep their places, also those that the server has in another list by now. Rows
   * without an id can't be recognised, so they are replaced.
   */
  function renew(rows: T[]) {
    const now = updateRows(state.list, rows)
    const isBusy = !mayMove && state.list.some(identityOf)
    if (isBusy) state.dataNext = rowsAfter(state.list, now)
    else Object.assign(state, { list: now, dataNext: [] })
  }

  function settle() {
    const hasmore = asked.next > 0 || state.dataNext.length > 0
    Object.assign(state, { dataLock: true, isSettled: true, isSwitching: false })
    Object.assign(state.datastate, { network: true, refusal: '', nodata: !state.list.length, hasmore })
  }

  function fail(why?: 'session over' | ServerReply): undefined {
    tellOutcome(why === 'session over')
    state.dataLock = true
    if (asked === shown) return
    if (shown && isSame(asked, shown) && state.list.length) {
      asked = shown
      settle()
      if (why !== 'session over') H.toast(why?.msg ?? noReply)
      return
    }
    shown = undefined
    Object.assign(state, { list: [], dataNext: [], isSettled: true, isSwitching: false })
    Object.assign(state.datastate, failureOf(why))
  }

  /**
   * Loads what is missing: rows that are old or haven't come, or the page ahead. Old rows of a covered page wait for the user's
   * return: the server may mark as read what it sends.
   */
  function goOn() {
    const isOld = asked.next === 1 && (asked !== shown || isInFront())
    const isMissing = isOld || (asked.next > 1 && !state.dataNext.length)
    if (isMissing && state.dataLock) void load()
  }

  function more() {
    const { hasmore, network } = state.datastate
    // A list that couldn't be loaded has a button instead.
    if (!hasmore || !network) return
    if (engine.device.facts.connectionType === 'none') return H.toast('当前无网络，请稍后重试', 'bottom', 3000)
    if (asked === shown) {
      state.list.push(...state.dataNext)
      state.dataNext = []
      state.datastate.hasmore = asked.next > 0
    }
    goOn()
  }

  /**
   * The server's next page begins elsewhere now, unless it follows the last row. An answer that is on its way may be too old.
   */
  function outdate() {
    mayMove = false
    const isNumbered = !('list_id' in afterLast(state.list))
    if (shown?.next && (isNumbered || !state.dataLock)) shown.next = 1
    if (!state.dataLock) void load()
  }

  function change(row: T, changes: Partial<T>) {
    Object.assign(state.list[indexOfRow(row, state.list)] ?? {}, changes)
    outdate()
  }

  async function remove(row: T) {
    const index = indexOfRow(row, state.list)
    if (index < 0) return
    state.list.splice(index, 1)
    outdate()
    if (!state.list.length) await restart()
  }

  /** The page of a hidden tab waits until the user turns to it. */
  const turnedHere = latest(seen)

  async function refresh(isReturn = true) {
    mayMove ||= isReturn
    if (asked !== shown) return goOn()
    const hasTurned = await turnedHere()
    if (hasTurned === undefined || asked !== shown) return
    mayMove ||= hasTurned
    // Rows without an id can't be recognised, so they could only be replaced under the user's finger.
    if (!mayMove && state.list.length && !identityOf(state.list[0])) return
    asked.next = 1
    await load()
  }

  const tellOutcome = patiently(goOn)
  on('online', goOn)
  on('scrolltobottom', more)
  whenOld(async () => !state.page || (await begin()) !== undefined, userNews)
  if (!isCatalogue) {
    const refreshUnlessLong = (isReturn: boolean) => void (state.page <= pagesOnReturn + 1 && refresh(isReturn))
    on('viewappear', () => refreshUnlessLong(true))
    // A covered page waits for the user's return: the server may mark as read what it sends.
    for (const news of ['unanswered', 'messageArrived'] as const)
      on(news, () => isInFront() && refreshUnlessLong(false))
  }

  if (start === 'now') void restart()
  return state
}
