import { choose, type OpenOptions } from './open'

/** The texts of a popup with two buttons. */
export interface Question {
  title?: string
  /** May hold markup: line breaks and coloured spans. */
  content: string
  /** The texts of the left button, which only closes the popup, and of the right one. */
  btn?: [no: string, yes: string]
  /** If the user agrees, `onAnswer(type)` of the page that asks is called as well. */
  type?: string
  /** What `onAnswer` gets. */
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

/** Offers the user something that the app can do for them. Looks friendlier than `confirm`, with the app's icon. */
export const offer = (question: Question, options?: OpenOptions): Promise<boolean> =>
  isAgreed('layer/comfirmTwo', question, { name: 'confirm-two', ...options })
