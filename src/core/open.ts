import { engine, winName, type Answers, type FrameOptions, type PageParams, type Plain } from '@/engine/page'
import type { AnswerListener, WindowOptions } from '@/engine/contract'
import { pagePath } from './addresses'
import { isPopup } from './popups'
import { pelDolayerProblemVux } from './start-layers'

/** Every page that a folder has declared. */
export type Route = keyof PageParams
export type ParamOf<To extends Route> = PageParams[To]
/** Routes that can be opened without parameters. */
export type FreeRoute = { [To in Route]: Record<never, never> extends PageParams[To] ? To : never }[Route]
type AnswerOf<To extends Route> = To extends keyof Answers ? Answers[To] : true

/** The arguments after the route. Pages without required parameters need none. */
export type Opening<To extends Route> =
  Record<never, never> extends ParamOf<To>
    ? [param?: ParamOf<To>, options?: OpenOptions]
    : [param: ParamOf<To>, options?: OpenOptions]

export interface OpenOptions extends Partial<Omit<WindowOptions, 'page' | 'pageParam' | 'isContent'>> {
  /** Shows any page as a part of the window that opens it. `{}` covers the whole window. */
  rect?: FrameOptions['rect']
}

/** The name of a window or popup, from its route. `-win` is left out, and popups begin with `layer-`. */
const nameOf = (route: string) =>
  route
    .replace(/^layer\//, 'layer-')
    .replace(/^.*\//, '')
    .replace(/-win$/, '')

/**
 * Opens a page that a record of the server names. The compiler can't check such a route; other code uses `openPage`.
 */
export function openNamed(route: string, pageParam: Plain = {}, options: OpenOptions = {}, onAnswer?: AnswerListener) {
  const { name = nameOf(route) } = options
  const isFrame = options.rect !== undefined || isPopup(route)
  const background = options.background || (isFrame ? 'transparent' : '#f7f7f7')
  const target = { ...options, name, page: pagePath(route), pageParam, background }
  if (isFrame) engine.openFrame({ ...target, level: pelDolayerProblemVux(name) }, onAnswer)
  else engine.openWin(target, onAnswer)
}

/**
 * Opens a page by its route: a popup over this window, or a window of its own.
 *
 *     openPage('goods/search', { type: 'jd' })
 *     openPage('layer/share', { images }, { name: 'layer-share' })
 */
export const openPage = <To extends Route>(route: To, ...[param, options = {}]: Opening<To>) =>
  openNamed(route, param, options)

/**
 * Opens a page, and resolves to its answer: to `true` if the answer has no content, and to `undefined` if the page
 * closes without one.
 *
 *     const date = await choose('layer/select-date', { title: '生日' })
 */
export const choose = <To extends Route>(route: To, ...[param, options = {}]: Opening<To>) =>
  new Promise<AnswerOf<To> | undefined>((resolve) =>
    openNamed(route, param, { reload: true, ...options }, (answer) =>
      resolve(answer && ((answer.payload ?? true) as AnswerOf<To>)),
    ),
  )

/** Whether the window of this page is in front. */
export const isInFront = () => engine.windowNames().at(-1) === winName
