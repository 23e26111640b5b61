import type { Region } from './regions'

/** The names of province, city and district. A city that is also a province, such as 上海市, is listed once. */
export const regionNames = ({ province, city, district }: Partial<Region>): string[] => [
  ...new Set([province, city, district].flatMap((name) => name || [])),
]
