import { getCurrentScope, onScopeDispose, reactive } from 'vue'
import { engine, H, on, type Plain } from '@/engine/page'
import { noReply, type Method } from './ask'
import { serverNow } from './clock'
import { pelDoisNullVux } from './format'
import { answerTo, isAnswer, needsLogin, type ServerReply } from './request'
import { followUserAndDay } from './today'
import { patiently } from './wait'

/** What the footer of a list shows: how the list stands, and how the page wants it told. */
export interface DataState {
  /** False: no answer has come. It is asked for again by itself, and by a button. */
  network: boolean
  /** More pages may follow. */
  hasmore: boolean
  /** The list is empty. */
  nodata: boolean
  /** The page is scrolled far enough for a way back to its top. */
  totop: boolean
  fontColor?: string
  loadingIcon?: string
  nodataIcon?: string
  nodataTitle?: string
  toTopIcon?: string
  /** A button in the empty list, and the window that it opens. */
  nodataButtonState?: boolean
  nodataButtonName?: string
  nodataButtonUrl?: { name: string; url: string; params?: Plain }
  /** In these words the server said no, or that it is busy: they take the place of others, and a button asks again. */
  refusal?: string
  /** What the button does. */
  retry?: () => unknown
}

type FirstReply = ServerReply | undefined

export interface ListPageState<T = Plain> {
  /** The endpoint, as `controller/action`. */
  url: string
  /** The fields of the next restart; later pages repeat what page 1 was asked with. */
  parameter: Plain
  /** Where the items lie in the reply's `data`, such as `list`; empty when `data` is the list itself. */
  path: string
  /** A page with fewer items is the last one. With 0 a list ends only when it is empty or the server refuses a page. */
  pageSize: number
  /** The last page that was asked for. */
  page: number
  /** The page fetched ahead; it is shown as soon as the end of the list comes into view. */
  dataNext: T[]
  /** True while the list may ask for a page, false while it waits for one. */
  dataLock: boolean
  list: T[]
  datastate: DataState
  /** Page 1 has come, or is known not to come. Until then `list` holds the sample that the skeleton is drawn from. */
  isSettled: boolean
  /**
   * Starts again from page 1, with changed fields. Gives the first reply, or nothing when none came or another restart
   * has overtaken this one.
   */
  restart(changes?: Plain): Promise<FirstReply>
  /** Shows the page fetched ahead and fetches the next one. Does nothing while that makes no sense. */
  more(): void
  /**
   * Shows what the user has just done with a row. The row keeps its place until the list is loaded again, even if the server
   * lists it under another tab now: users tap several rows quickly, and none may move under their finger.
   */
  change(row: T, changes: Partial<T>): void
  /** Takes out a row that the user deletes. It comes back if `isDone` says that the server has kept it. */
  remove(row: T, isDone?: Promise<boolean>): Promise<void>
}

export interface ListOptions<T> extends Partial<
  Pick<ListPageState<T>, 'url' | 'parameter' | 'path' | 'pageSize' | 'list'>
> {
  /** `now`; `scroll`: when the page is first scrolled to its end; `call`: when the page calls `restart`. */
  start?: 'now' | 'scroll' | 'call'
  method?: Method
  datastate?: Partial<DataState>
  /** Gets the whole reply of page 1, for what comes with the list: totals, banners, tabs. */
  onFirstReply?: (reply: ServerReply) => void
}

const fresh = { network: true, hasmore: true, nodata: false, totop: false, refusal: '' }

/** What stays the same when a record changes; `undefined` for records without an id. Two kinds may use the same `id`. */
function identityOf(row: unknown) {
  const { id, goods_id, create_time } = (row ?? {}) as Plain
  return id || goods_id ? JSON.stringify([id, goods_id, create_time]) : undefined
}

const tellOffline = () => H.toast('当前无网络，请稍后重试', 'bottom', 3000)

const lists: ListPageState[] = []

/** The list of this page, for what stands around it: the one with that state or those items, or the latest. */
export const pageList = (part?: Partial<DataState> | unknown[]) =>
  lists.findLast((list) => !part || list.datastate === part || list.list === part)

/**
 * A list that the server sends page by page. One page is always fetched ahead, so that scrolling on shows it at once.
 *
 *     const notices = createList<Notice>({ url: 'push_log/getPushLog', path: 'data' })
 */
export function createList<T = Plain>(options: ListOptions<T>): ListPageState<T> {
  const { start = 'now', method = 'GET', datastate, onFirstReply, ...settings } = options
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
    more,
    change,
    remove,
  }) as ListPageState<T>

  let fields: Plain = {}
  /** Numbers the restarts: a reply that an older one asked for belongs to another query. */
  let round = 0
  /** What the rows on show were asked with, and when they came. */
  let shownFor = ''
  let cameAt = 0
  /** How far the list had come when it was asked for the same again; it goes on from there if nothing new comes. */
  let former: (Pick<ListPageState<T>, 'page' | 'dataNext'> & Pick<DataState, 'hasmore'>) | undefined

  /** The highest page that was asked for since the last restart. */
  let furthest = 0
  /** How many rows may have left the server's list since then. Its later pages begin earlier by so many rows. */
  let left = 0
  /** The page fetched ahead is shorter than `pageSize`. */
  let isLastHeld = false

  const query = () => JSON.stringify([state.url, fields])

  function place() {
    const { page, dataLock, dataNext, datastate } = state
    // A page that is on its way won't be taken any more.
    return { page: dataLock ? page : page - 1, dataNext, hasmore: datastate.hasmore }
  }

  function restart(changes: Plain = {}) {
    fields = { ...Object.assign(state.parameter, changes) }
    if (query() !== shownFor) former = undefined
    else if (state.list.length) former ??= place()
    Object.assign(state.datastate, fresh)
    state.dataNext = []
    left = furthest = 0
    round++
    return load(1)
  }

  function more() {
    if (!state.url || !state.dataLock || !state.datastate.hasmore) return
    void (state.page === 0 ? restart() : load(nextPage()))
  }

  /** Where rows have left, earlier pages are asked for again: rows of the next page have moved up to them. */
  function nextPage() {
    const again = Math.ceil(left / (state.pageSize > 1 ? state.pageSize : 20))
    left = 0
    return Math.max(state.page + 1 - again, 2)
  }

  /** The list may have been loaded again since the user tapped the row: then another object stands for it. */
  const placeOf = (row: T) => {
    const identity = identityOf(row)
    return state.list.findIndex((other) => other === row || (identity && identityOf(other) === identity))
  }

  function change(row: T, changes: Partial<T>) {
    Object.assign(state.list[placeOf(row)] ?? {}, changes)
    left++
  }

  async function remove(row: T, isDone?: Promise<boolean>) {
    const place = placeOf(row)
    if (place < 0) return
    state.list.splice(place, 1)
    if (isDone && !(await isDone)) return void state.list.splice(place, 0, row)
    left++
    if (!state.list.length) await restart()
  }

  async function load(page: number): Promise<FirstReply> {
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
    const answer = await answerTo(state.url, method, { ...fields, ...(page > 1 && afterLast()), page })
    if (asked !== round) return
    state.dataLock = true
    if (!isAnswer(answer)) return giveBack(page, answer)
    take(page, answer, isRepeated)
    return answer
  }

  /** A page that didn't come is asked for again by itself and at the next scroll to the end. */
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
    Object.assign(state.datastate, { network: isClosed, nodata: isClosed, refusal: isClosed ? needsLogin : why?.msg })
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

  /** Some platforms page by the last item instead of by numbers. */
  function afterLast(): Plain {
    const last = state.list.at(-1) as { list_id?: unknown } | undefined
    return pelDoisNullVux(last?.list_id) ? {} : { list_id: last?.list_id }
  }

  function take(page: number, reply: ServerReply, isRepeated: boolean) {
    tellOutcome(true)
    const isGood = Number(reply.code) === 1
    const items = isGood ? itemsAt<T>(reply.data, state.path) : []
    if (isGood) state.page = Number((reply.data as { page?: unknown } | null)?.page) || page
    if (page > 1) {
      const known = new Set(state.list.map(identityOf))
      known.delete(undefined)
      state.dataNext = items.filter((row) => !known.has(identityOf(row)))
      isLastHeld = items.length < state.pageSize
      const isAllKnown = items.length > 0 && !state.dataNext.length
      state.datastate.hasmore = isGood && !(isAllKnown && (isLastHeld || !isRepeated))
      if (isAllKnown && state.datastate.hasmore) void load(state.page + 1)
      return
    }
    state.list = items
    state.isSettled = true
    shownFor = query()
    cameAt = serverNow()
    former = undefined
    const hasmore = items.length > 0 && items.length >= state.pageSize
    Object.assign(state.datastate, { network: true, nodata: items.length === 0, refusal: '', hasmore })
    if (isGood) onFirstReply?.(reply)
    if (hasmore) void load(state.page + 1)
  }

  on('scrolltobottom', more)
  followUserAndDay(
    // What hasn't come isn't old: the footer offers to ask for it again.
    () => cameAt || serverNow(),
    () => round && void restart(),
  )
  lists.push(state as ListPageState)
  if (getCurrentScope()) onScopeDispose(() => void lists.splice(lists.indexOf(state as ListPageState), 1))

  if (start === 'now') void restart()
  return state
}

/** The items at a path such as `list`; a reply without them counts as an empty page. */
function itemsAt<T>(data: unknown, path: string): T[] {
  const names = path ? path.split('.') : []
  const found = names.reduce<unknown>((at, name) => (at as Plain | null | undefined)?.[name], data)
  return Array.isArray(found) ? found : []
}
