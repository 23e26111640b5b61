import { shallowRef, type ShallowRef } from 'vue'
import { engine } from '@/engine/page'

/**
 * When the user leaves a page and opens it again, two pages may save the same setting. The first one has to finish
 * first.
 */
const inTurn = <T>(name: string, run: () => Promise<T>): Promise<T> =>
  // Browsers only have locks with https. Without them the calls go in the order in which they are made.
  navigator.locks ? navigator.locks.request(name, run) : run()

/**
 * A setting that the user changes, such as a switch or a number. The page shows the new value at once. The server gets
 * one change at a time, and at the end the latest value, even if the page was closed. If the server refuses a value,
 * the former one comes back. `name` tells the setting from all others. `save` gets the new value and the one that the
 * server has.
 *
 *     const count = useOptimistic(`cart ${id}`, 1, (nums) => send('o2o_mall_cart/modifyAmount', { id, nums }))
 *     await count.want(3)
 */
export function useOptimistic<T>(name: string, known: T, save: (wish: T, known: T) => Promise<unknown>) {
  const wanted = shallowRef(known)
  let saving: Promise<void> | undefined

  async function saveAll() {
    while (wanted.value !== known) {
      const wish = wanted.value
      if (await save(wish, known)) known = wish
      else if (wanted.value === wish) wanted.value = known
    }
  }

  function begin() {
    return (saving = engine.finish(inTurn(name, saveAll).finally(() => (saving = undefined))))
  }

  return {
    wanted: wanted as Readonly<ShallowRef<T>>,
    /** Resolves when the server has the latest value. */
    want(wish: T) {
      wanted.value = wish
      return saving ?? begin()
    },
    /** Takes over the server's value, unless the user is changing it. */
    learn(value: T) {
      if (!saving) wanted.value = known = value
    },
  }
}
