import { pelDoisNullVux } from './format'

/** What Taobao's app wants to see before and behind its code; empty when the code stands alone. */
export interface CodeFrame {
  koulingsign?: string
  strend?: string
}

export const framed = (text: string, { koulingsign, strend = '' }: CodeFrame) =>
  pelDoisNullVux(koulingsign) ? text : koulingsign + text + strend
