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

/**
 * What happens in a folder, for those above it that have something to add: a function to tell it, and one by which each of
 * them declares what it does then.
 *
 *     export const [joined, whenSomebodyJoins] = toAbove<[office: Office, user: User]>()
 */
export function toAbove<News extends unknown[]>() {
  const acts: ((...news: News) => void)[] = []
  const tell = (...news: News) => {
    for (const act of acts) act(...news)
  }
  return [tell, (act: (...news: News) => void) => void acts.push(act)] as const
}
