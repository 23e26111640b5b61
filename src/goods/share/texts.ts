import { pelDoisNullVux, pelDouReplaceVux } from '@/core'
import { plainText } from '@/kit'

/**
 * The optional parts of the text, by the storage keys that remember the user's choice. Other share pages use the same
 * keys.
 */
export type Extra = 'goodsSharecommission' | 'goodsShareintro' | 'goodsSharelink' | 'goodsShareInvite'

/** The parts of a share text as plain text. A missing part is empty. */
export interface ShareTexts {
  facts: string
  invitation: string
  orderLink: string
  taobaoCode: string
  earnings: string
  reason: string
  /** Comments to copy for a post in Moments. */
  comments: string[]
  /** The code or link with which the posting robot's readers buy the goods, as the server wrote it. */
  keysLink: string
}

type Piece = Exclude<keyof ShareTexts, 'comments' | 'keysLink'>

/** The order of the parts in the text. */
const order: { piece: Piece; extra?: Extra }[] = [
  { piece: 'facts' },
  { piece: 'earnings', extra: 'goodsSharecommission' },
  { piece: 'invitation', extra: 'goodsShareInvite' },
  { piece: 'orderLink', extra: 'goodsSharelink' },
  { piece: 'taobaoCode' },
  { piece: 'reason', extra: 'goodsShareintro' },
]

/** The switches that add the optional parts. */
export const extras: { part: Extra; name: string; piece: Piece }[] = [
  { part: 'goodsSharecommission', name: '收益', piece: 'earnings' },
  { part: 'goodsShareintro', name: '推荐理由', piece: 'reason' },
  { part: 'goodsSharelink', name: '下单链接', piece: 'orderLink' },
  { part: 'goodsShareInvite', name: '邀请码', piece: 'invitation' },
]

const toPlainText = (markup: unknown) =>
  pelDoisNullVux(markup) ? '' : plainText(pelDouReplaceVux(markup), { keepLines: true })

/** Reads the server's reply: a list of parts with markup, or a single text, which is the facts. */
export function readTexts(text: string | string[], reason: string): ShareTexts {
  const [facts, invitation, orderLink, taobaoCode, earnings, ...comments] = [text].flat()
  return {
    facts: toPlainText(facts),
    invitation: toPlainText(invitation),
    orderLink: toPlainText(orderLink),
    taobaoCode: toPlainText(taobaoCode),
    earnings: toPlainText(earnings),
    reason: toPlainText(reason),
    comments: comments.slice(0, 2).map(toPlainText),
    keysLink: taobaoCode || orderLink || '',
  }
}

/** Joins the parts. Each one ends with its own line break. */
export const shareText = (texts: ShareTexts, isOn: (extra: Extra) => boolean) =>
  order
    .filter(({ extra }) => !extra || isOn(extra))
    .map(({ piece }) => texts[piece])
    .join('')
