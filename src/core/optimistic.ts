import { shallowRef, type ShallowRef } from 'vue'
import { engine } from '@/engine/page'

/** Whoever leaves and comes back at once has two pages that save the same: the former one goes first. */
const inTurn = <T>(name: string, run: () => Promise<T>): Promise<T> =>
  // Browsers give locks to https only. Without them the order of the calls has to do.
  navigator.locks ? navigator.locks.request(name, run) : run()

/**
 * Something that the user sets, such as a switch or a number. It shows at once what they want; the server gets one change
 * after the other, and in the end what was wanted last, also when the user has left by then. What it refuses is taken back.
 * The name tells it from all else that is set. `save` also gets what the server has until then.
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
    /** Settles when the server has all that is wanted by then. */
    want(wish: T) {
      wanted.value = wish
      return saving ?? begin()
    },
    /** What the server has, as it tells. Who has wanted something else meanwhile goes on seeing that. */
    learn(value: T) {
      if (!saving) wanted.value = known = value
    },
  }
}
