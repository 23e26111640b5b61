import { choose, type OpenOptions } from './open'

/** What a popup with two buttons says. */
export interface Question {
  title?: string
  /** May hold markup: line breaks and coloured spans. */
  content: string
  /** The left button, which only closes the popup, and the right one. */
  btn?: [no: string, yes: string]
  /** The name under which a "yes" also reaches the `onAnswer` of the page that asks, and what goes with it. */
  type?: string
  data?: unknown
}

const isAgreed = async (route: 'layer/comfirm' | 'layer/comfirmTwo', question: Question, options: OpenOptions) =>
  (await choose(route, question, options)) !== undefined

/**
 * Asks the user before something happens that can't be taken back.
 *
 *     if (await confirm({ content: '确认删除该地址' })) remove(address)
 */
export const confirm = (question: Question, options?: OpenOptions): Promise<boolean> =>
  isAgreed('layer/comfirm', question, { name: 'confirm', ...options })

/** Offers the user something that the app could do for them. The same question on a friendlier card, with the app's icon. */
export const offer = (question: Question, options?: OpenOptions): Promise<boolean> =>
  isAgreed('layer/comfirmTwo', question, { name: 'confirm-two', ...options })
