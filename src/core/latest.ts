/**
 * Wraps a call so that only its latest run counts: earlier runs that are still waiting resolve to `undefined`.
 *
 *     const articlesOf = latest((cid: number) => pelDoajaxRequestVux<Article[]>('article/index', 'GET', { cid }))
 */
export function latest<Args extends unknown[], Answer>(call: (...args: Args) => Promise<Answer>) {
  let round = 0
  return async (...args: Args): Promise<Answer | undefined> => {
    const asked = ++round
    const answer = await call(...args)
    return asked === round ? answer : undefined
  }
}
