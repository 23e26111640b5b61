import { areaList } from '@vant/area-data'

/* The official list of places. A code has two digits each for the province, the city and the district. */

/** A place in an address. `city` is empty if the district belongs directly to its province. */
export interface Region {
  province: string
  city: string
  district: string
}

interface Place {
  code: string
  /** The text on the wheel. */
  name: string
  /** The text in the address. */
  value: string
}

/** Entries of the city list that aren't cities, for districts that belong directly to a province. */
const noCity = /^县$|直辖/

const below = (places: Record<string, string>, code: string): Place[] =>
  Object.entries(places)
    .filter(([each]) => each.startsWith(code))
    .map(([each, name]) => ({ code: each, name, value: noCity.test(name) ? '' : name }))

const lists = [areaList.province_list, areaList.city_list, areaList.county_list]

/** The rows of the three wheels when these rows are chosen. */
export function wheelsAt(positions: number[]): Place[][] {
  const wheels: Place[][] = []
  for (const [level, list] of lists.entries()) {
    const chosen = wheels[level - 1]?.[positions[level - 1] ?? 0]
    wheels.push(below(list, chosen?.code.slice(0, level * 2) ?? ''))
  }
  return wheels
}

/** The chosen rows for a place. Names that aren't found give the first row. */
export function positionsOf({ province, city, district }: Partial<Region>): number[] {
  const positions: number[] = []
  for (const [level, value] of [province, city, district].entries()) {
    const found = wheelsAt(positions)[level].findIndex((place) => place.value === (value ?? ''))
    positions.push(Math.max(0, found))
  }
  return positions
}

export function regionAt(positions: number[]): Region {
  const [province, city, district] = wheelsAt(positions).map((places, i) => places[positions[i]]?.value ?? '')
  return { province, city, district }
}
