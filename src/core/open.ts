import { engine, type FrameOptions, type Plain } from '@/engine/page'
import type { AnswerListener, WindowOptions } from '@/engine/contract'
import { pagePath } from './addresses'

/**
 * What pages are opened with, by route. The folder of a page says it beside the type, so that a call that forgets
 * something doesn't compile; a route that isn't here takes any record.
 *
 *     declare module '@/core/open' {
 *       interface PageParams {
 *         'user/common-site-win': SiteQuestion
 *       }
 *     }
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface PageParams {}

export type ParamOf<Route extends string> = Route extends keyof PageParams ? PageParams[Route] : Plain

export interface OpenOptions
  extends Partial<Omit<WindowOptions, 'page' | 'pageParam' | 'isContent'>>, Pick<FrameOptions, 'rect'> {
  /** Popups lie over the window that opens them. Those of the folder `layer` needn't say so. */
  isPopup?: boolean
}

/** Windows are called as their page, without the ending that tells a window from its content; popups say that they are one. */
const nameOf = (route: string) =>
  route
    .replace(/^layer\//, 'layer-')
    .replace(/^.*\//, '')
    .replace(/-win$/, '')

function open(route: string, pageParam: Plain, options: OpenOptions, onAnswer?: AnswerListener) {
  const { isPopup = route.startsWith('layer/'), name = nameOf(route), ...rest } = options
  const background = options.background || (isPopup ? 'transparent' : '#f7f7f7')
  const target = { ...rest, name, page: pagePath(route), pageParam, background }
  if (isPopup) engine.openFrame(target, onAnswer)
  else engine.openWin(target, onAnswer)
}

/**
 * Opens a page by its route: a popup over this window, or a window of its own.
 *
 *     openPage('goods/search', { type: 'jd' })
 *     openPage('layer/share', { images }, { name: 'layer-share' })
 */
export const openPage = <Route extends string>(
  route: Route,
  param: ParamOf<Route> = {} as ParamOf<Route>,
  options: OpenOptions = {},
) => open(route, param as Plain, options)

/**
 * Opens a popup or a page that answers, and gives what the user chose. An answer that says nothing more is `true`; nothing
 * comes when the page closes without one.
 *
 *     const date = await choose<Day>('layer/select-date', { title: '生日' })
 */
export const choose = <Choice = true, Route extends string = string>(
  route: Route,
  param: ParamOf<Route> = {} as ParamOf<Route>,
  options: OpenOptions = {},
) =>
  new Promise<Choice | undefined>((resolve) =>
    open(route, param as Plain, { reload: true, ...options }, (answer) =>
      resolve(answer && ((answer.payload ?? true) as Choice)),
    ),
  )
