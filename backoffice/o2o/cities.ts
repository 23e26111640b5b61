import { endpoints, ok, refuse } from '../endpoints.ts'
import { cities, type City } from '../wares/cities.ts'

const record = ({ name, initial }: City) => ({ district_name: name, initial })

const hotCities = 9

export const cityList = endpoints({
  /** Every city with local shops, and the busiest ones, which come with the first city. */
  city_list() {
    const [first, ...others] = cities.map(record)
    return ok([{ ...first, hot: cities.slice(0, hotCities).map(({ name }) => ({ name })) }, ...others])
  },

  /** Finds cities by a part of their name, with or without "市". */
  'city_list/search'({ fields: { text = '' } }) {
    const wanted = text.trim().replace(/市$/, '')
    const found = wanted ? cities.filter(({ name }) => name.includes(wanted)) : []
    return found.length ? ok(found.map(record)) : refuse('暂无数据', 0, [])
  },
})
