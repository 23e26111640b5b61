/*
 * Paints the visible part of an invented town on a canvas. The view is turned back into the town's
 * own directions to find the roads, rivers and quarters that may be in it, and their points are
 * then turned and scaled to pixels. The scale decides how much detail appears. Layers go from land
 * over quarters, rivers and roads to names, and the later ones cover the earlier ones.
 */
import {
  chance,
  housesOf,
  isPark,
  lanesOf,
  outline,
  placesIn,
  pond,
  riverLines,
  roadLines,
  roadsIn,
  type Point,
  type Quarter,
} from './town'

/** The visible part of the map in metres. `scale` is the number of pixels for each metre. */
export interface VisibleArea {
  /**
   * The left and upper edges. `y` grows to the south.
   */
  x: number
  y: number
  width: number
  height: number
  scale: number
}

const colours = {
  land: '#f4f1ea',
  busy: '#eeeae1',
  house: '#e3ded3',
  park: '#cfe8c2',
  water: '#a9d3ec',
  kerb: '#dcd6ca',
  name: '#7d7767',
  parkName: '#4f8a4a',
}

/* `from` is the scale at which something appears. Widths are in metres. */

/** Every fifth main road is wider, and every fiftieth is a highway. */
const roads = [
  { every: 1, width: 17, colour: '#fff', from: 0.025 },
  { every: 5, width: 30, colour: '#fde7a8', from: 0.01 },
  { every: 50, width: 70, colour: '#f9cf86', from: 0 },
]
const rivers = [
  { apart: 11_000, width: 90, from: 0.01 },
  { apart: 64_000, width: 480, from: 0 },
]
const [parksFrom, lanesFrom, housesFrom] = [0.025, 0.07, 0.22]
const laneWidth = 8

const roadNames =
  '文昌路 望江路 学院路 春晖路 建国路 长宁路 梧桐街 桂花街 书院街 锦绣路 和平路 新华路 朝阳路 滨河路 青石巷 银杏路'.split(
    ' ',
  )
const parkNames = '中心公园 翠湖公园 樱花公园 儿童公园 植物园'.split(' ')

/**
 * `chance` stays below 1, so the index is in range. Equal numbers give equal names.
 */
const pick = (names: string[], a: number, b: number) => names[Math.floor(chance(a, b) * names.length)]

/** The streets are turned by this angle from the north. */
const [cos, sin] = [Math.cos(0.16), Math.sin(0.16)]

export function drawGround(canvas: CanvasRenderingContext2D, { x, y, width, height, scale }: VisibleArea) {
  const toPixel = ([east, south]: Point): Point => [
    (east * cos - south * sin - x) * scale,
    (east * sin + south * cos - y) * scale,
  ]

  // The reverse of the turn in `toPixel`: the corners of the view as places along the streets.
  const corners = [x, x + width].flatMap((x) =>
    [y, y + height].map((y): Point => [x * cos + y * sin, y * cos - x * sin]),
  )
  // The smallest upright rectangle around the turned corners. It is larger than the view, so
  // `isSeen` sorts out quarters later.
  const [xs, ys] = [0, 1].map((axis): Point => {
    const values = corners.map((corner) => corner[axis])
    return [Math.min(...values), Math.max(...values)]
  })

  function trace(lines: Point[][]) {
    canvas.beginPath()
    for (const line of lines)
      line.forEach((point, index) => (index ? canvas.lineTo(...toPixel(point)) : canvas.moveTo(...toPixel(point))))
  }

  function fill(colour: string, ...areas: Point[][]) {
    trace(areas)
    canvas.fillStyle = colour
    canvas.fill()
  }

  function stroke(colour: string, metres: number, lines: Point[][], hasKerb = true) {
    trace(lines)
    // Thin roads stay visible: 17 metres at a scale of 0.025 would be 0.4 pixels and become 1.5.
    const pixels = Math.max(1.5, metres * scale)
    if (hasKerb) {
      Object.assign(canvas, { strokeStyle: colours.kerb, lineWidth: pixels + 1.5 })
      // The kerbs of a whole set are stroked before its colour, so they don't cut across the
      // crossings within the set.
      canvas.stroke()
    }
    Object.assign(canvas, { strokeStyle: colour, lineWidth: pixels })
    canvas.stroke()
  }

  /** Writes a name in the middle of a line, and along it. */
  function write(text: string, from: Point, to: Point, colour = colours.name) {
    const [[left, top], [right, bottom]] = [toPixel(from), toPixel(to)]
    canvas.save()
    canvas.translate((left + right) / 2, (top + bottom) / 2)
    canvas.rotate(Math.atan2(bottom - top, right - left))
    Object.assign(canvas, { font: '11px system-ui, sans-serif', textAlign: 'center', textBaseline: 'middle' })
    Object.assign(canvas, { strokeStyle: '#fff', lineWidth: 3, lineJoin: 'round', fillStyle: colour })
    // The white outline has to come first, or it would cover the letters.
    canvas.strokeText(text, 0, 0)
    canvas.fillText(text, 0, 0)
    canvas.restore()
  }

  // Compares the extents on both axes. A quarter just outside a corner may pass, which costs only
  // some drawing.
  function isSeen(quarter: Quarter) {
    const pixels = outline(placesIn(quarter)).map(toPixel)
    const reaches = (axis: 0 | 1, length: number) =>
      pixels.some((pixel) => pixel[axis] > 0) && pixels.some((pixel) => pixel[axis] < length)
    return reaches(0, width * scale) && reaches(1, height * scale)
  }

  function drawQuarter(quarter: Quarter) {
    const at = placesIn(quarter)
    if (isPark(quarter)) {
      fill(colours.park, outline(at))
      return fill(colours.water, pond(quarter, at))
    }
    if (chance(...quarter) > 0.8) fill(colours.busy, outline(at))
    if (scale > housesFrom) fill(colours.house, ...housesOf(quarter, at))
    if (scale > lanesFrom) stroke('#fff', laneWidth, lanesOf(quarter, at))
  }

  /** Writes the name of each road at every third quarter. */
  function nameQuarter(quarter: Quarter) {
    const at = placesIn(quarter)
    const [column, row] = quarter
    const turn = Math.abs(column + row) % 3
    // The name stands at 0.2, clear of the pond, which reaches up to 0.27 at most.
    if (isPark(quarter)) write(pick(parkNames, row, column), at(0, 0.2), at(1, 0.2), colours.parkName)
    // The name depends on the road's number alone, so it is the same along the whole road. In row
    // 5, column 4 gives 9 % 3 = 0 and names the upper road, column 5 names its left road, and
    // column 6 names none.
    if (turn === 0) write(pick(roadNames, row, 2), at(0, 0), at(1, 0))
    if (turn === 1) write(pick(roadNames, column, 1), at(0, 0), at(0, 1))
  }

  canvas.fillStyle = colours.land
  canvas.fillRect(0, 0, width * scale, height * scale)

  const quarters =
    scale > parksFrom
      ? roadsIn(xs)
          .flatMap((column) => roadsIn(ys).map((row): Quarter => [column, row]))
          .filter(isSeen)
      : []
  quarters.forEach(drawQuarter)
  for (const { apart, width, from } of rivers)
    if (scale >= from) stroke(colours.water, width, riverLines(xs, ys, apart), false)
  // The widest roads come last. A highway is also part of the two narrower sets and has to cover
  // them.
  for (const { every, width, colour, from } of roads) if (scale >= from) stroke(colour, width, roadLines(xs, ys, every))
  if (scale > lanesFrom) quarters.forEach(nameQuarter)
}
