import { pelDoisNullVux } from './format'

/** The texts that Taobao's app needs before and after its code. Empty when it needs none. */
export interface CodeFrame {
  koulingsign?: string
  strend?: string
}

export const framed = (text: string, { koulingsign, strend = '' }: CodeFrame) =>
  pelDoisNullVux(koulingsign) ? text : koulingsign + text + strend
