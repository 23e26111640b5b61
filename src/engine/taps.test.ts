import { afterAll, afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { countsOnPhone, notePositions, filterTaps } from './taps'

/** How far down each button lies; all are 40 pixels high. */
type Places = Record<string, number>

let places: Places
/** The pane with all buttons, and how far it is scrolled. */
let pane: HTMLElement
let scrolled: number
let shownFor: number
let tapped: string

function draw(now: Places) {
  places = now
  for (const button of document.querySelectorAll('button')) if (!(button.id in now)) button.remove()
  for (const id of Object.keys(now)) {
    if (document.getElementById(id)) continue
    const button = Object.assign(document.createElement('button'), { id, onclick: () => (tapped += id) })
    pane.append(button)
  }
}

/** Puts a finger down on `down`, and lifts it from `up` after `time` milliseconds. */
function press(down: Element, up: Element, y: number, time = 60, detail = 1) {
  const at = { clientX: 10, clientY: y, bubbles: true, cancelable: true, pointerType: 'mouse' }
  const touch = new PointerEvent('pointerdown', { ...at, isPrimary: true, button: 0 })
  const click = new PointerEvent('click', { ...at, detail })
  Object.defineProperty(click, 'timeStamp', { value: touch.timeStamp + time })
  down.dispatchEvent(touch)
  up.dispatchEvent(click)
}

function tap(y: number) {
  const id = Object.keys(places).find((id) => places[id] - scrolled <= y && y < places[id] - scrolled + 40)!
  const button = document.getElementById(id)!
  press(button, button, y)
}

let listening: Parameters<typeof removeEventListener>[]

beforeAll(() => {
  vi.useFakeTimers({ toFake: ['performance'] })
  const listen = vi.spyOn(window, 'addEventListener')
  filterTaps(window, (touch) => countsOnPhone(touch, shownFor))
  listening = listen.mock.calls as typeof listening
})

// The tests of other files run in the same document.
afterAll(() => {
  for (const listener of listening) removeEventListener(...listener)
  vi.useRealTimers()
})

beforeEach(() => {
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockImplementation(function (this: Element) {
    return new DOMRect(0, places[this.id] - scrolled, 100, 40)
  })
  pane = document.createElement('main')
  Object.defineProperty(pane, 'scrollTop', { get: () => scrolled })
  document.body.append(pane)
  scrolled = 0
  shownFor = Infinity
  tapped = ''
  vi.advanceTimersByTime(10_000)
})

afterEach(() => document.body.replaceChildren())

it.each<[what: string, before: Places, after: Places, wait: number, at: number, counts: boolean]>([
  ['a row that has just moved up', { a: 0, b: 50, c: 100 }, { b: 0, c: 50 }, 100, 60, false],
  ['a row that moved up a moment ago', { a: 0, b: 50, c: 100 }, { b: 0, c: 50 }, 400, 60, true],
  ['something that has just appeared', { a: 0 }, { a: 0, n: 50 }, 100, 60, false],
  ['a neighbour that has stayed', { a: 0, b: 50, c: 100 }, { a: 0, c: 50 }, 100, 10, true],
  ['something that has moved a little', { a: 0, b: 50 }, { a: 0, b: 62 }, 100, 70, true],
])('%s', (_, before, after, wait, at, counts) => {
  draw(before)
  notePositions()
  draw(after)
  vi.advanceTimersByTime(wait)
  tap(at)
  expect(Boolean(tapped)).toBe(counts)
})

it('ignores the second half of a double tap if the first one has changed what lies there', () => {
  draw({ a: 0, b: 50, c: 100 })
  tap(60)
  draw({ a: 0, c: 50 })
  vi.advanceTimersByTime(400)
  tap(60)
  expect(tapped).toBe('b')
  tap(10)
  vi.advanceTimersByTime(400)
  tap(60)
  expect(tapped).toBe('bac')
})

it('ignores a tap on a page that has just come to the front', () => {
  draw({ a: 0 })
  shownFor = 200
  tap(10)
  shownFor = 400
  tap(10)
  expect(tapped).toBe('a')
})

it('counts quick taps on the tabs of a strip, which scrolls the tapped one away', () => {
  draw({ a: 0, b: 50, c: 100, d: 150 })
  tap(60)
  scrolled = 50
  vi.advanceTimersByTime(350)
  tap(60)
  expect(tapped).toBe('bc')
})

it('ignores a tap that ends on another thing', () => {
  draw({ a: 0, b: 50 })
  const [a, b] = document.querySelectorAll('button')
  press(a, b, 10)
  expect(tapped).toBe('')
})

it('counts each press of keys, screen readers and scripts, but not the second half of a double click', () => {
  draw({ a: 0, b: 50 })
  notePositions()
  draw({ a: 0, n: 50 })
  const n = document.getElementById('n')!
  press(n, n, 60, 2)
  expect(tapped).toBe('n')
  press(n, n, 60, 2, 2)
  expect(tapped).toBe('n')
  for (const detail of [0, 1]) n.dispatchEvent(new PointerEvent('click', { detail, pointerType: '', bubbles: true }))
  expect(tapped).toBe('nnn')
})

it('passes a tap on a label on to its field', () => {
  document.body.innerHTML = '<label for="field">同意</label><input id="field" type="checkbox">'
  const [label, field] = document.body.children as unknown as [HTMLElement, HTMLInputElement]
  places = {}
  press(label, field, 10)
  expect(field.checked).toBe(true)
})
