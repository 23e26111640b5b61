import { endpoints, ok, refuse } from '../endpoints.ts'
import { cities, type City } from '../wares/cities.ts'

const record = ({ name, initial }: City) => ({ district_name: name, initial })

const hotCities = 9

export const cityList = endpoints({
  /** Every city with local shops. The first one has the busiest with it. */
  city_list() {
    const [first, ...others] = cities.map(record)
    return ok([{ ...first, hot: cities.slice(0, hotCities).map(({ name }) => ({ name })) }, ...others])
  },

  /** People type a part of a name, with or without the word for city. */
  'city_list/search'({ fields: { text = '' } }) {
    const wanted = text.trim().replace(/市$/, '')
    const found = wanted ? cities.filter(({ name }) => name.includes(wanted)) : []
    return found.length ? ok(found.map(record)) : refuse('暂无数据', 0, [])
  },
})
