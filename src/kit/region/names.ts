import type { Region } from './regions'

/** The names of a place, the largest part first. A city that is a province of its own, such as 上海市, comes once. */
export const regionNames = ({ province, city, district }: Partial<Region>): string[] => [
  ...new Set([province, city, district].flatMap((name) => name || [])),
]
