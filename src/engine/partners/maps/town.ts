/*
 * An invented town. Its streets, parks and rivers are computed from the coordinates, so each place always looks the
 * same. Places are in metres along the streets.
 */

export type Point = [x: number, y: number]

/** The ground between four roads. `column` and `row` are the numbers of its left and its upper road. */
export type Quarter = [column: number, row: number]

/** The distance between two main roads, in metres. */
const block = 760

/** A number between 0 and 1 that looks random, but is always the same for the same arguments. */
export function chance(a: number, b: number): number {
  const value = Math.sin(a * 127.1 + b * 311.7) * 43_758.5453
  return value - Math.floor(value)
}

/** Tell roads to the south from roads to the east in `chance` and `asideAt`. */
const southward = 1
const eastward = 2

const asideAt = (road: number, along: number, direction: number) =>
  (road + (chance(road, direction) - 0.5) * 0.4) * block + Math.sin(along / (block * 5) + road * 1.7) * block * 0.13

/** The numbers of the roads that cross a stretch, and of one more road on each side. `every`: only each n-th road. */
export function roadsIn([from, to]: Point, every = 1): number[] {
  const first = Math.floor(from / block / every) - 1
  const last = Math.ceil(to / block / every) + 1
  return Array.from({ length: last - first + 1 }, (_, index) => (first + index) * every)
}

const stops = ([from, to]: Point) => Array.from({ length: 25 }, (_, index) => from + ((to - from) * index) / 24)

/** The lines of the roads that cross a rectangle. */
export const roadLines = (xs: Point, ys: Point, every: number): Point[][] => [
  ...roadsIn(xs, every).map((road) => stops(ys).map((y): Point => [asideAt(road, y, southward), y])),
  ...roadsIn(ys, every).map((road) => stops(xs).map((x): Point => [x, asideAt(road, x, eastward)])),
]

/** The lines of the rivers. `apart` is the distance between two of them. */
export function riverLines(xs: Point, [top, bottom]: Point, apart: number): Point[][] {
  const bend = (x: number, river: number) => Math.sin(x / (apart * 0.31) + river) + Math.sin(x / (apart * 0.13)) * 0.3
  const first = Math.floor(top / apart) - 1
  return Array.from({ length: Math.ceil((bottom - top) / apart) + 3 }, (_, index) => {
    const river = first + index
    return stops(xs).map((x): Point => [x, (river + 0.5 + bend(x, river) * 0.2) * apart])
  })
}

/** Where two roads cross. Both roads bend, so the place is approximated. */
function crossing(column: number, row: number): Point {
  let [x, y] = [0, row * block]
  for (let step = 0; step < 3; step++) {
    x = asideAt(column, y, southward)
    y = asideAt(row, x, eastward)
  }
  return [x, y]
}

const between = ([x, y]: Point, [toX, toY]: Point, part: number): Point => [x + (toX - x) * part, y + (toY - y) * part]

/** Returns a function that turns a position in a quarter (0 to 1 to the right and down) into a place. */
export function placesIn([column, row]: Quarter) {
  const [top, bottom] = [row, row + 1].map((row) => [crossing(column, row), crossing(column + 1, row)] as const)
  return (right: number, down: number) => between(between(...top, right), between(...bottom, right), down)
}

type PlaceIn = ReturnType<typeof placesIn>

export const outline = (at: PlaceIn, left = 0, top = 0, right = 1, bottom = 1): Point[] => [
  at(left, top),
  at(right, top),
  at(right, bottom),
  at(left, bottom),
]

export const isPark = (quarter: Quarter) => chance(...quarter) < 0.1

export const pond = ([column, row]: Quarter, at: PlaceIn): Point[] =>
  Array.from({ length: 24 }, (_, index) => {
    const angle = (index / 12) * Math.PI
    const reach = 0.2 + Math.sin(angle * 2 + column) * 0.05 + Math.sin(angle * 3 + row) * 0.03
    return at(0.5 + Math.cos(angle) * reach * 1.3, 0.55 + Math.sin(angle) * reach)
  })

/** The number of plots in a quarter, across and down. */
const plotsOf = ([column, row]: Quarter) =>
  [chance(row, column), chance(row + 7, column)].map((one) => 2 + Math.floor(one * 4))

export function lanesOf(quarter: Quarter, at: PlaceIn): Point[][] {
  const [across, down] = plotsOf(quarter)
  const inner = (count: number) => Array.from({ length: count - 1 }, (_, index) => (index + 1) / count)
  return [...inner(across).map((x) => [at(x, 0), at(x, 1)]), ...inner(down).map((y) => [at(0, y), at(1, y)])]
}

export function housesOf(quarter: Quarter, at: PlaceIn): Point[][] {
  const [across, down] = plotsOf(quarter).map((plots) => plots * 2)
  return Array.from({ length: across * down }, (_, index) => {
    const [left, top] = [index % across, Math.floor(index / across)]
    const [aside, back] = quarter.map((seed) => 0.16 + chance(index, seed) * 0.2)
    const [east, south] = [left + 1 - aside, top + 1 - back]
    return outline(at, (left + aside) / across, (top + back) / down, east / across, south / down)
  })
}
