/**
 * What a folder needs of one that stands above it, and so can't import: a function to call, and one by which the other
 * declares what it does. Until then it does as told here.
 *
 *     export const [soldIn, sellsLive] = fromAbove((office: Office, goodsId: string): Live | undefined => undefined)
 */
export function fromAbove<Asked extends unknown[], Answer>(first: (...asked: Asked) => Answer) {
  let act = first
  return [(...asked: Asked) => act(...asked), (declared: typeof first) => void (act = declared)] as const
}
