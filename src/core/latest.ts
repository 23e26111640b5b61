/**
 * For calls that a newer choice overtakes: only the last one answers, the older ones settle with nothing.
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
