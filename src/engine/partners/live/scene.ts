/*
 * Paints one moment of an invented live show, either a host at a table or the goods seen from
 * above. The movement is computed from the time alone, so a caller animates the scene by drawing
 * it again with a later time. Backgrounds cover the whole area, which is why nothing is cleared
 * first. Things are painted from back to front, and the order of the calls decides what hides
 * what. Pictures of goods load on first use and are shared by later drawings.
 */
import type { Side } from './camera'

type Canvas = CanvasRenderingContext2D

/**
 * Coordinates and paths in the scene are written for this size, so another size needs new shapes
 * or a scaled canvas.
 */
const [width, height] = [540, 960]

const colours = {
  wall: ['#4a4270', '#c07f8e'],
  board: '#e0a877',
  table: ['#f0b988', '#d99563'],
  skin: '#ffdcc4',
  shade: '#f3bd9d',
  hair: '#4b2e2b',
  hairLight: '#6d4640',
  shirt: '#ff6a63',
  shirtDark: '#e9504c',
  apron: '#fff6ea',
  ink: '#3b2523',
  lips: '#d94f57',
}

const pictures = new Map<string, HTMLImageElement>()

/** Draws goods that stand at the given point. */
function put(canvas: Canvas, name: string, x: number, foot: number, size: number, turn = 0) {
  // The first call for a name starts the loading. Until the picture has arrived its natural width
  // is 0 and nothing is drawn, so goods appear in a later frame.
  const picture = pictures.get(name) ?? Object.assign(new Image(), { src: `/image/art/${name}.webp` })
  pictures.set(name, picture)
  if (!picture.naturalWidth) return
  const tall = (size * picture.naturalHeight) / picture.naturalWidth
  canvas.save()
  canvas.translate(x, foot)
  canvas.fillStyle = '#7a3b1e30'
  // The shadow comes before the rotation and stays flat while the goods tilt around their foot.
  oval(canvas, 0, -size * 0.05, size * 0.42, size * 0.08)
  canvas.rotate(turn)
  canvas.drawImage(picture, -size / 2, -tall, size, tall)
  canvas.restore()
}

/**
 * Without a colour the current fill style is used, as the shadow in `put` needs.
 */
function oval(canvas: Canvas, x: number, y: number, a: number, b: number, colour?: string) {
  if (colour) canvas.fillStyle = colour
  canvas.beginPath()
  canvas.ellipse(x, y, a, b, 0, 0, 2 * Math.PI)
  canvas.fill()
}

function fill(canvas: Canvas, colour: string, path: string) {
  canvas.fillStyle = colour
  canvas.fill(new Path2D(path))
}

function line(canvas: Canvas, colour: string, thickness: number, path: string) {
  Object.assign(canvas, { strokeStyle: colour, lineWidth: thickness, lineCap: 'round', lineJoin: 'round' })
  canvas.stroke(new Path2D(path))
}

function ground(canvas: Canvas, [from, to]: string[], top: number, bottom: number) {
  const colour = canvas.createLinearGradient(0, top, 0, bottom)
  colour.addColorStop(0, from)
  colour.addColorStop(1, to)
  canvas.fillStyle = colour
  canvas.fillRect(0, top, width, bottom - top)
}

/**
 * The cord and the bulbs both take their height from here, so the bulbs stay on the cord when the
 * curve changes.
 */
const wire = (x: number) => 176 + 20 * Math.sin(x / 60)

function drawLights(canvas: Canvas, time: number) {
  const points = Array.from({ length: 28 }, (_, index) => `${index * 20} ${wire(index * 20)}`)
  line(canvas, '#352d52', 2, `M${points.join('L')}`)
  for (let x = 20; x < width; x += 50) {
    // The position shifts the phase, so the bulbs twinkle out of step. The glow runs from 0.2 to
    // 1.
    const glow = 0.6 + 0.4 * Math.sin(time * 1.7 + x * 2.1)
    canvas.globalAlpha = 0.3 * glow
    oval(canvas, x, wire(x) + 8, 22, 22, '#ffc94d')
    canvas.globalAlpha = 1
    oval(canvas, x, wire(x) + 8, 6, 7.5, glow > 0.6 ? '#fff1b8' : '#ffd978')
  }
}

function drawShelf(canvas: Canvas, left: number, top: number, goods: string[]) {
  canvas.fillStyle = '#7a3b1e22'
  canvas.fillRect(left, top + 10, 140, 8)
  canvas.fillStyle = colours.board
  canvas.fillRect(left, top, 140, 10)
  // Two goods fit on a board of 140: they are 58 wide with centres at 38 and 102. A third would be
  // centred at 166, beyond the end.
  goods.forEach((name, index) => put(canvas, name, left + 38 + index * 64, top, 58))
}

const shown = ['wrapped-gift', 'shopping-bags', 'takeout-box', 'alarm-clock', 'bento-box']
const seconds = 7

/** How far the mouth is open at a given time. */
const speech = (time: number) =>
  Math.max(0, Math.sin(time * 9) * 0.5 + Math.sin(time * 5.3) * 0.4 + Math.sin(time * 0.9) * 0.5)

function drawFace(canvas: Canvas, time: number, isSilent: boolean) {
  fill(canvas, colours.shade, 'M244 440h52v70a26 22 0 0 1-52 0z')
  oval(canvas, 192, 392, 13, 19, colours.shade)
  oval(canvas, 348, 392, 13, 19, colours.shade)
  fill(canvas, colours.skin, 'M191 360C191 290 349 290 349 360C352 425 322 474 270 474C218 474 188 425 191 360Z')

  canvas.globalAlpha = 0.5
  oval(canvas, 219, 420, 17, 10, '#ff9d92')
  oval(canvas, 321, 420, 17, 10, '#ff9d92')
  canvas.globalAlpha = 1

  // A blink lasts 0.14 seconds and comes every 3.7 seconds. The eyes shrink to a tenth of their
  // height and lose their highlights.
  const open = time % 3.7 < 0.14 ? 0.1 : 1
  for (const x of [236, 304]) {
    oval(canvas, x, 388, 9, 12 * open, colours.ink)
    if (open === 1) oval(canvas, x + 3, 383, 3.4, 3.8, '#fff')
    line(canvas, colours.hair, 4, `M${x - 14} 363q14-9 28 0`)
  }
  line(canvas, colours.shade, 3.5, 'M267 408q4 6 8 0')

  const words = isSilent ? 0 : speech(time)
  // Small values count as a closed mouth and draw a smile instead. Otherwise the opening grows
  // with the value: 0.5 gives a depth of 14 + 9 = 23.
  if (words < 0.15) return line(canvas, colours.lips, 4.5, 'M250 434q20 17 40 0')
  fill(canvas, '#8f2f3a', `M250 431q20 5 40 0q-3 ${14 + words * 18}-20 ${14 + words * 18}t-20-${14 + words * 18}z`)
  fill(canvas, '#fff', 'M255 433q15 4 30 0q-2 6-15 6t-15-6z')
}

function drawHead(canvas: Canvas, time: number, isSilent: boolean) {
  canvas.save()
  // Moves the turning point to the neck. The second translation undoes the shift, so the paths can
  // keep their places on the full picture.
  canvas.translate(270, 480)
  canvas.rotate(0.035 * Math.sin(time * 1.1) + 0.02 * Math.sin(time * 2.7))
  canvas.translate(-270, -480)
  fill(
    canvas,
    colours.hair,
    'M270 262C160 262 160 370 164 440C166 500 172 520 196 530H344C368 520 374 500 376 440C380 370 380 262 270 262Z',
  )
  drawFace(canvas, time, isSilent)
  // The fringe is painted after the face so that it covers the forehead, while the hair above was
  // painted first to lie behind the face.
  fill(
    canvas,
    colours.hair,
    'M186 392C176 300 232 276 276 278C336 278 366 318 354 392C348 356 334 334 316 322C290 346 214 338 186 392Z',
  )
  line(canvas, colours.hairLight, 5, 'M222 306q26-16 54-14')
  oval(canvas, 340, 306, 13, 13, '#ffb702')
  oval(canvas, 340, 306, 5, 5, '#fff1b8')
  canvas.restore()
}

function drawBody(canvas: Canvas) {
  fill(canvas, colours.shirt, 'M128 760C126 610 158 548 232 524Q270 552 308 524C382 548 414 610 412 760Z')
  line(canvas, colours.shirtDark, 5, 'M232 524Q270 556 308 524')
  fill(canvas, colours.apron, 'M214 600H326Q334 690 350 760H190Q206 690 214 600Z')
  line(canvas, colours.apron, 12, 'M220 604L212 536M320 604L328 536')
  fill(canvas, '#ff8f86', 'M270 668c-26-18-22-40-8-40q6 0 8 8q2-8 8-8c14 0 18 22-8 40z')
}

/** One hand lies on the table, the other one holds up the goods. */
function drawArms(canvas: Canvas, time: number) {
  // A wider, darker stroke under the sleeve leaves a rim of 3 on both sides.
  line(canvas, colours.shirtDark, 50, 'M158 620Q120 700 172 742')
  line(canvas, colours.shirt, 44, 'M158 616Q118 698 168 740')
  oval(canvas, 196, 748, 24, 18, colours.skin)

  const turn = time % seconds
  // Rises from 0 to 1 in the first half second of a turn and falls back in the last one. The next
  // line smooths both ends. A quarter of a second into a turn both values are 0.5, which lifts the
  // hand by 65.
  const raised = Math.min(1, turn * 2, (seconds - turn) * 2)
  const ease = raised * raised * (3 - 2 * raised)
  const [x, y] = [418 + 5 * Math.sin(time * 2.3), 720 - 130 * ease + 5 * Math.sin(time * 3.1)]
  line(canvas, colours.shirtDark, 50, `M384 622Q450 740 ${x} ${y + 30}`)
  line(canvas, colours.shirt, 44, `M384 618Q450 738 ${x} ${y + 26}`)
  // The goods change when a turn begins, just when `ease` is 0 and they are invisible, so no jump
  // is seen. At 16 seconds the index is 2, the takeout box.
  const goods = shown[Math.floor(time / seconds) % shown.length]
  canvas.globalAlpha = ease
  put(canvas, goods, x, y, 128, 0.06 * Math.sin(time * 2.3))
  canvas.globalAlpha = 1
  // Hand and fingers come after the goods, so they seem to hold them from the front.
  oval(canvas, x, y, 27, 17, colours.skin)
  for (const finger of [-15, -4, 7]) oval(canvas, x + finger, y - 9, 6, 11, colours.skin)
}

function drawTable(canvas: Canvas) {
  ground(canvas, colours.table, 752, height)
  canvas.fillStyle = '#fff5'
  canvas.fillRect(0, 752, width, 4)
}

function drawSteam(canvas: Canvas, time: number, x: number, y: number) {
  for (const part of [0, 1]) {
    // The two wisps are half a cycle apart, and each cycle takes two seconds. The opacity is 0 at
    // both ends of it, which hides the jump back to the bowl.
    const age = (time * 0.5 + part / 2) % 1
    canvas.globalAlpha = 0.6 * Math.sin(age * Math.PI)
    const up = y - age * 46
    line(canvas, '#fff', 7, `M${x + part * 16 - 8} ${up}q-9-11 0-22t0-22`)
  }
  canvas.globalAlpha = 1
}

/** The front camera: a person at a table who presents goods. */
function drawHost(canvas: Canvas, time: number, isSilent: boolean) {
  ground(canvas, colours.wall, 0, 760)
  drawLights(canvas, time)
  drawShelf(canvas, 38, 330, ['trophy', 'light-bulb'])
  drawShelf(canvas, 386, 330, ['star', 'gem-stone'])
  drawShelf(canvas, 20, 500, ['bell', 'laptop'])

  canvas.save()
  // The body sways by 2.5 at most. Its lower edge at 760 thus stays below the table top at 752,
  // which is painted over it. The arms are drawn after the restore, so the resting hand keeps
  // still on the table.
  canvas.translate(0, 2.5 * Math.sin(time * 1.6))
  drawBody(canvas)
  drawHead(canvas, time, isSilent)
  canvas.restore()

  drawTable(canvas)
  drawArms(canvas, time)
  put(canvas, 'package', 104, 868, 120)
  put(canvas, 'steaming-bowl', 300, 850, 104)
  drawSteam(canvas, time, 300, 770)
  put(canvas, 'pancakes', 436, 872, 116)
}

const rows = [
  ['wrapped-gift', 'sunglasses', 'alarm-clock'],
  ['bento-box', 'light-bulb', 'takeout-box'],
  ['shopping-bags', 'pancakes', 'package'],
]

/** The back camera: the goods on the table. */
function drawGoods(canvas: Canvas, time: number) {
  ground(canvas, colours.table, 0, height)
  canvas.fillStyle = '#ffffff55'
  canvas.beginPath()
  canvas.roundRect(28, 150, width - 56, 640, 40)
  canvas.fill()
  // The sum of column and row shifts the phase, so the goods hop in diagonal waves, by 4 at most.
  rows.forEach((goods, row) =>
    goods.forEach((name, index) =>
      put(canvas, name, 110 + index * 160, 330 + row * 200 - 4 * Math.abs(Math.sin(time * 1.4 + index + row)), 132),
    ),
  )
}

/**
 * `time` is in seconds. `isSilent` matters only to the host, whose mouth then stays closed.
 */
export function drawScene(canvas: Canvas, side: Side, time: number, isSilent: boolean) {
  if (side === 'user') drawHost(canvas, time, isSilent)
  else drawGoods(canvas, time)
}
