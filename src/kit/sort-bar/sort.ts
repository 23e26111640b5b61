import { ref } from 'vue'

type Way = 'asc' | 'desc'

/**
 * The order of a list. Orders in `ways` have a direction, which each tap reverses. They keep it while another order is
 * chosen.
 *
 *     const { sort, sortBy } = useSort('pop', { price: 'desc' })
 *     sortBy('price')   // sort.value is now price_asc
 */
export function useSort(first: string, ways: Record<string, Way>) {
  const sort = ref(first)
  const latest = new Map(Object.entries(ways))

  function sortBy(name: string) {
    const former = latest.get(name)
    const way = former === 'asc' ? 'desc' : 'asc'
    if (former) latest.set(name, way)
    sort.value = former ? `${name}_${way}` : name
  }

  return { sort, sortBy }
}
