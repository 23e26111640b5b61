/**
 * Lets a folder call a function of a folder above it, which it can't import. Returns the function to call, and one with
 * which the upper folder sets what it does. Until then `first` runs.
 *
 *     export const [soldIn, sellsLive] = fromAbove((office: Office, goodsId: string): LiveSource | undefined => undefined)
 */
export function fromAbove<Asked extends unknown[], Answer>(first: (...asked: Asked) => Answer) {
  let act = first
  return [(...asked: Asked) => act(...asked), (declared: typeof first) => void (act = declared)] as const
}

/**
 * Lets a folder tell the folders above it that something has happened. Returns the function that tells it, and one with which
 * each upper folder adds what it does then.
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
