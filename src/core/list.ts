import type { Plain } from '@/engine/page'
import type { Method } from './ask'
import type { ServerReply } from './request'

/* The state of a list, its functions and its options, as pages use them. `pager.ts` makes lists. */

/** The content of a list's footer: the state of the list, and the page's own texts and pictures for it. */
export interface DataState {
  /** False: no answer has come. The list asks again by itself, and the footer has a button for it. */
  network: boolean
  /** More pages may follow. */
  hasmore: boolean
  /** The list is empty. */
  nodata: boolean
  /** The page is scrolled far enough to show the button that leads back to its top. */
  totop: boolean
  fontColor?: string
  loadingIcon?: string
  nodataIcon?: string
  nodataTitle?: string
  toTopIcon?: string
  /** Whether the empty list has a button. */
  nodataButtonState?: boolean
  nodataButtonName?: string
  /** The window that the button opens. */
  nodataButtonUrl?: { name: string; url: string; params?: Plain }
  /**
   * The server's own words for a refusal, or for being busy. They replace the footer's text, and the footer has a button to
   * try again.
   */
  refusal?: string
  /** Runs when the user taps the button of the footer to try again. */
  retry?: () => unknown
}

export interface ListPageState<T = Plain> {
  /** The endpoint, as `controller/action`. */
  url: string
  /** The fields of the next restart, which makes a new object of them. Later pages repeat the fields of page 1. */
  parameter: Plain
  /** Where the items lie in the reply's `data`, such as `list`; empty when `data` is the list itself. */
  path: string
  /** A page with fewer items is the last one. With 0 a list ends only when it is empty or the server refuses a page. */
  pageSize: number
  /** The last page that was asked for; 0 until the list is started. */
  page: number
  /** The page fetched ahead. It is shown as soon as the end of the list comes into view. */
  dataNext: T[]
  /** True while the list may ask for a page, false while it waits for one. */
  dataLock: boolean
  list: T[]
  datastate: DataState
  /** Page 1 has come or has failed. Until then `list` holds the sample from which the skeleton is drawn. */
  isSettled: boolean
  /** The user has chosen another tab or filter, and its rows haven't come yet. The former ones are still on show. */
  isSwitching: boolean
  /**
   * Starts again from page 1, with changed fields. Resolves to the first reply, or to `undefined` when none came or another
   * restart has overtaken this one. If the fields haven't changed, the rows stay on the page when no answer comes.
   */
  restart(changes?: Plain): Promise<ServerReply | undefined>
  /**
   * Loads the pages on show again, and replaces them together once all have come. The user keeps their place. If a page
   * doesn't come, the list stays as it is, and is loaded again after a while.
   */
  refresh(): Promise<void>
  /** Shows the page fetched ahead, and fetches the next one. */
  more(): void
  /**
   * Shows what the user has just done with a row. The row keeps its place until the list is loaded again, even if the server
   * lists it under another tab now: users tap several rows quickly, and none may move under their finger.
   */
  change(row: T, changes: Partial<T>): void
  /** Takes out a row that the user has deleted. */
  remove(row: T): Promise<void>
}

export interface ListOptions<T> extends Partial<
  Pick<ListPageState<T>, 'url' | 'parameter' | 'path' | 'pageSize' | 'list'>
> {
  /** `call`: when the page calls `restart`. */
  start?: 'now' | 'call'
  method?: Method
  datastate?: Partial<DataState>
  /** Gets the whole reply of page 1, for what comes with the list: totals, banners, tabs. */
  onFirstReply?: (reply: ServerReply) => void
  /** Goods, shops and articles change once a day. Other lists are loaded again whenever the user returns to the page. */
  isCatalogue?: boolean
}
