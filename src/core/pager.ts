import { getCurrentScope, onScopeDispose, reactive } from 'vue'
import { engine, H, on, type Plain } from '@/engine/page'
import { noReply } from './ask'
import { pelDoisNullVux } from './format'
import { userNews, whenOld } from './fresh'
import type { DataState, ListOptions, ListPageState } from './list'
import { isInFront } from './open'
import { loadRows, refreshOneByOne } from './refresh'
import { answerTo, isAnswer, lacksLogin, loginHint, type ServerReply } from './request'
import { indexOfRow, readPage, updateRows } from './rows'
import { patiently } from './wait'

export type { DataState, ListOptions, ListPageState } from './list'

const fresh = { network: true, hasmore: true, nodata: false, totop: false, refusal: '' }

const tellOffline = () => H.toast('当前无网络，请稍后重试', 'bottom', 3000)

/**
 * When the user returns, at most so many pages are loaded again. A list that is longer stays as it is, unless its page knows
 * of a change and calls `refresh`.
 */
const pagesOnReturn = 5

const lists: ListPageState[] = []

/** The list of this page with that state or those items; without an argument the latest one. */
export const pageList = (part?: Partial<DataState> | unknown[]) =>
  lists.findLast((list) => !part || list.datastate === part || list.list === part)

/**
 * A list that the server sends page by page. One page is always fetched ahead, so that scrolling on shows it at once.
 *
 *     const notices = createList<Notice>({ url: 'push_log/getPushLog', path: 'data' })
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
    dataLock: start === 'scroll',
    datastate: { ...fresh, retry: () => restart(), ...datastate },
    isSettled: false,
    restart,
    refresh: () => refresh(true),
    more,
    change,
    remove,
  }) as ListPageState<T>

  let fields: Plain = {}
  /** Counts the restarts: a reply to an older one is dropped. */
  let round = 0
  /** The query whose rows are on show. */
  let shownFor = ''
  /** The state of the list before it was restarted with the same query. If no answer comes, the list returns to it. */
  let former: ReturnType<typeof place> | undefined
  /** The highest page that was asked for since the last restart. */
  let furthest = 0
  /** How many rows may have left the server's list since then. Its later pages begin earlier by so many rows. */
  let left = 0
  /** No page follows the one fetched ahead. */
  let isLastHeld = false

  const query = () => JSON.stringify([state.url, fields])

  function place() {
    const { page, dataLock, dataNext, datastate } = state
    // The reply to a page that is on its way will be dropped.
    return { page: dataLock ? page : page - 1, dataNext, hasmore: datastate.hasmore }
  }

  function restart(changes: Plain = {}) {
    fields = { ...Object.assign(state.parameter, changes) }
    if (query() !== shownFor) former = undefined
    else if (state.list.length) former ??= place()
    Object.assign(state.datastate, fresh)
    beginRound()
    return load(1)
  }

  function beginRound() {
    state.dataNext = []
    left = furthest = 0
    round++
  }

  function more() {
    if (!state.url || !state.dataLock || !state.datastate.hasmore) return
    void (state.page === 0 ? restart() : load(nextPage()))
  }

  /** If rows have left the list, an earlier page is loaded again, because rows of the next page have moved up to it. */
  function nextPage() {
    const again = Math.ceil(left / (state.pageSize > 1 ? state.pageSize : 20))
    left = 0
    return Math.max(state.page + 1 - again, 2)
  }

  function change(row: T, changes: Partial<T>) {
    Object.assign(state.list[indexOfRow(row, state.list)] ?? {}, changes)
    left++
  }

  function takeOut(row: T) {
    const index = indexOfRow(row, state.list)
    if (index >= 0) state.list.splice(index, 1)
    return index
  }

  async function remove(row: T, isDone?: Promise<boolean>) {
    const { list } = state
    const index = takeOut(row)
    if (index < 0) return
    const isKept = isDone && !(await isDone)
    // If the list was loaded again in the meantime, it has the row where the server lists it.
    if (isKept) return void (state.list === list && list.splice(index, 0, row))
    if (state.list !== list) takeOut(row)
    left++
    if (!state.list.length) await restart()
  }

  const ask = (page: number, before: T[]) =>
    answerTo(state.url, method, { ...fields, ...(page > 1 && afterLast(before)), page })

  async function load(page: number): Promise<ServerReply | undefined> {
    if (engine.device.facts.connectionType === 'none') {
      if (page > 1) tellOffline()
      return giveBack(page)
    }
    showHeldPage()
    if (!state.datastate.hasmore) return
    const asked = round
    const isRepeated = page <= furthest
    furthest = Math.max(page, furthest)
    state.page = page
    state.dataLock = false
    const answer = await ask(page, state.list)
    if (asked !== round) return
    state.dataLock = true
    if (!isAnswer(answer)) return giveBack(page, answer)
    tellOutcome(true)
    if (page === 1) takeFirst(answer)
    else takeNext(answer, isRepeated)
    return answer
  }

  /** A page that didn't come is asked for again after a while, and at the next scroll to the end. */
  function giveBack(page: number, why?: 'session over' | ServerReply): undefined {
    state.page = page - 1
    state.dataLock = true
    const isClosed = why === 'session over'
    tellOutcome(isClosed || former !== undefined)
    if (page > 1) return
    if (former) {
      const { hasmore, ...rest } = former
      former = undefined
      state.datastate.hasmore = hasmore
      Object.assign(state, rest)
      if (engine.device.facts.connectionType === 'none') tellOffline()
      else if (!isClosed) H.toast(why?.msg ?? noReply)
      return
    }
    state.list = []
    Object.assign(state.datastate, { network: isClosed, nodata: isClosed, refusal: isClosed ? loginHint : why?.msg })
    state.isSettled = true
  }

  const askAgain = () => state.dataLock && load(state.page + 1)
  const tellOutcome = patiently(askAgain)
  on('online', () => state.datastate.network || (round && askAgain()))

  function showHeldPage() {
    const held = state.dataNext
    state.dataNext = []
    state.list.push(...held)
    if (held.length > 0 && isLastHeld) state.datastate.hasmore = false
  }

  function takeFirst(reply: ServerReply) {
    state.isSettled = true
    shownFor = query()
    former = undefined
    show(readPage<T>(reply, 1, [], state), reply)
  }

  const tellFirst = (reply: ServerReply) => void (reply.code === 1 && onFirstReply?.(reply))

  /** Replaces the list, and fetches the next page ahead. */
  function show({ rows, page, hasmore }: { rows: T[]; page: number; hasmore: boolean }, first: ServerReply) {
    beginRound()
    Object.assign(state, { list: rows, page, dataLock: true })
    Object.assign(state.datastate, { network: true, nodata: rows.length === 0, refusal: '', hasmore })
    tellFirst(first)
    if (hasmore) void load(state.page + 1)
  }

  function takeNext(reply: ServerReply, isRepeated: boolean) {
    const { rows, page, hasmore, isFull } = readPage(reply, state.page, state.list, state)
    const isKnown = isRepeated && isFull && !rows.length
    Object.assign(state, { page, dataNext: rows })
    isLastHeld = !hasmore
    state.datastate.hasmore = hasmore || isKnown || rows.length > 0
    if (isKnown) void load(page + 1)
  }

  /** Loads the pages on show again. Resolves to `false` if no answer came. */
  async function reload(mayMove: () => boolean): Promise<boolean> {
    if (!state.datastate.network) void askAgain()
    const isFirstOnItsWay = !state.dataLock && state.page === 1
    if (isFirstOnItsWay) return true
    const [asked, leftBefore, wanted] = [round, left, state.list.length]
    const isOld = () => asked !== round || left !== leftBefore
    const found = await loadRows<T>(wanted, state, async (page, before) => {
      const answer = await ask(page, before)
      return isAnswer(answer) && !isOld() ? answer : undefined
    })
    if (asked !== round) return true
    // The server may have answered before the user's latest action.
    if (isOld()) return reload(mayMove)
    if (!found) return lacksLogin()

    const rows = updateRows(state.list, found.rows)
    const isSame = rows.length === state.list.length && rows.every((row, index) => row === state.list[index])
    const hasReadOn = state.list.length > wanted
    if (!isSame && !hasReadOn && mayMove()) show({ ...found, rows }, found.first)
    else tellFirst(found.first)
    // The page fetched ahead may be old, too. It is loaded again when the user gets there.
    if (isSame && state.dataNext.length) Object.assign(state, { page: found.page, dataNext: [] })
    return true
  }

  const reloadOneByOne = refreshOneByOne(reload)

  async function refresh(isReturn: boolean) {
    if (round > 0 && state.isSettled) await reloadOneByOne(isReturn)
  }

  const refreshUnlessLong = (isReturn: boolean) => void (state.page <= pagesOnReturn + 1 && refresh(isReturn))

  on('scrolltobottom', more)
  whenOld(async () => !round || (await restart()) !== undefined, userNews)
  if (!isCatalogue) {
    on('viewappear', () => refreshUnlessLong(true))
    // After these events the rows stay in their places, because the user is busy with them. A covered page waits for the
    // user's return: the server may mark as read what it sends.
    for (const news of ['unanswered', 'messageArrived'] as const)
      on(news, () => isInFront() && refreshUnlessLong(false))
  }
  lists.push(state as ListPageState)
  if (getCurrentScope()) onScopeDispose(() => void lists.splice(lists.indexOf(state as ListPageState), 1))

  if (start === 'now') void restart()
  return state
}

/** Some platforms page by the last item instead of by numbers. */
function afterLast(rows: unknown[]): Plain {
  const last = rows.at(-1) as { list_id?: unknown } | undefined
  return pelDoisNullVux(last?.list_id) ? {} : { list_id: last?.list_id }
}
