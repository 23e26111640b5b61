import { pelDoisNullVux, pelDouReplaceVux } from '@/core'
import { plainText } from '@/kit'

/** What a user may add to the text, named as the storage remembers it; other share screens read the same keys. */
export type Extra = 'goodsSharecommission' | 'goodsShareintro' | 'goodsSharelink' | 'goodsShareInvite'

/** The pieces of a share text as they are read and copied; a piece that isn't there is empty. */
export interface ShareTexts {
  facts: string
  invitation: string
  orderLink: string
  taobaoCode: string
  earnings: string
  reason: string
  /** What can be put below a post in Moments. */
  comments: string[]
  /** What the posting robot takes to have the goods bought, as the server wrote it. */
  keysLink: string
}

type Piece = Exclude<keyof ShareTexts, 'comments' | 'keysLink'>

/** The text from top to bottom. */
const order: { piece: Piece; extra?: Extra }[] = [
  { piece: 'facts' },
  { piece: 'earnings', extra: 'goodsSharecommission' },
  { piece: 'invitation', extra: 'goodsShareInvite' },
  { piece: 'orderLink', extra: 'goodsSharelink' },
  { piece: 'taobaoCode' },
  { piece: 'reason', extra: 'goodsShareintro' },
]

/** The switches below it. */
export const extras: { part: Extra; name: string; piece: Piece }[] = [
  { part: 'goodsSharecommission', name: '收益', piece: 'earnings' },
  { part: 'goodsShareintro', name: '推荐理由', piece: 'reason' },
  { part: 'goodsSharelink', name: '下单链接', piece: 'orderLink' },
  { part: 'goodsShareInvite', name: '邀请码', piece: 'invitation' },
]

const read = (markup: unknown) =>
  pelDoisNullVux(markup) ? '' : plainText(pelDouReplaceVux(markup), { keepLines: true })

/** The server sends the pieces as markup in a list, or the facts alone. */
export function readTexts(text: string | string[], reason: string): ShareTexts {
  const [facts, invitation, orderLink, taobaoCode, earnings, ...comments] = [text].flat()
  return {
    facts: read(facts),
    invitation: read(invitation),
    orderLink: read(orderLink),
    taobaoCode: read(taobaoCode),
    earnings: read(earnings),
    reason: read(reason),
    comments: comments.slice(0, 2).map(read),
    keysLink: taobaoCode || orderLink || '',
  }
}

/** Each piece ends its own lines, so nothing stands between them. */
export const shareText = (texts: ShareTexts, isOn: (extra: Extra) => boolean) =>
  order
    .filter(({ extra }) => !extra || isOn(extra))
    .map(({ piece }) => texts[piece])
    .join('')
