import { afterAll, afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { fakePhone } from '../testing'
import { keepSteady, watchTaps } from './steady'

/** How far down each button lies; all are 40 pixels high. */
type Places = Record<string, number>

let places: Places
let scrolled: number
let tapped: string

function draw(now: Places) {
  places = now
  for (const button of document.querySelectorAll('button')) if (!(button.id in now)) button.remove()
  for (const id of Object.keys(now)) {
    if (document.getElementById(id)) continue
    const button = Object.assign(document.createElement('button'), { id, onclick: () => (tapped += id) })
    document.body.append(button)
  }
}

/** A finger comes down on one thing, and is lifted so many milliseconds later, when another may lie there. */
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
  watchTaps()
  listening = listen.mock.calls as typeof listening
})

// Other tests go on in this document.
afterAll(() => {
  for (const listener of listening) removeEventListener(...listener)
  vi.useRealTimers()
})

beforeEach(() => {
  fakePhone().host.touch = (_thing, { canBeMeant = false }) => canBeMeant
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockImplementation(function (this: Element) {
    return new DOMRect(0, places[this.id] - scrolled, 100, 40)
  })
  vi.spyOn(HTMLElement.prototype, 'offsetTop', 'get').mockImplementation(function (this: HTMLElement) {
    return places[this.id] ?? 0
  })
  scrolled = 0
  tapped = ''
  vi.advanceTimersByTime(10_000)
})

afterEach(() => document.body.replaceChildren())

it.each<[what: string, before: Places, after: Places, wait: number, at: number, counts: boolean]>([
  ['a row that has just moved up', { a: 0, b: 50, c: 100 }, { b: 0, c: 50 }, 100, 60, false],
  ['the same row once it was seen there', { a: 0, b: 50, c: 100 }, { b: 0, c: 50 }, 400, 60, true],
  ['something new in place of something else', { a: 0, b: 50 }, { a: 0, n: 50 }, 100, 60, false],
  ['something new where nothing was', { a: 0 }, { a: 0, n: 50 }, 100, 60, true],
  ['what has stayed beside it', { a: 0, b: 50, c: 100 }, { a: 0, c: 50 }, 100, 10, true],
  ['what has moved a little', { a: 0, b: 50 }, { a: 0, b: 62 }, 100, 70, true],
])('%s', (_, before, after, wait, at, counts) => {
  draw(before)
  keepSteady()
  draw(after)
  vi.advanceTimersByTime(wait)
  tap(at)
  expect(Boolean(tapped)).toBe(counts)
})

it('takes the second of two quick taps for what lay there at the first one', () => {
  draw({ a: 0, b: 50, c: 100 })
  tap(10)
  vi.advanceTimersByTime(50)
  keepSteady()
  draw({ b: 0, c: 50 })
  vi.advanceTimersByTime(450)
  tap(60)
  expect(tapped).toBe('a')
  vi.advanceTimersByTime(300)
  tap(60)
  expect(tapped).toBe('ac')
})

it('lets people tap at once what a tap has scrolled, where it is now', () => {
  draw({ a: 0, b: 50, c: 100, d: 150 })
  tap(60)
  scrolled = 50
  vi.advanceTimersByTime(450)
  tap(110)
  expect(tapped).toBe('bd')
})

it('loses a tap when something else lies there as the finger is lifted', () => {
  draw({ a: 0, b: 50 })
  const [a, b] = document.querySelectorAll('button')
  press(a, b, 10)
  expect(tapped).toBe('')
})

it('lets keys, screen readers and scripts press what has just come, but not the second click of a touchpad', () => {
  draw({ a: 0, b: 50 })
  keepSteady()
  draw({ a: 0, n: 50 })
  const n = document.getElementById('n')!
  press(n, n, 60, 2)
  expect(tapped).toBe('n')
  press(n, n, 60, 2, 2)
  expect(tapped).toBe('n')
  for (const detail of [0, 1]) n.dispatchEvent(new PointerEvent('click', { detail, pointerType: '', bubbles: true }))
  expect(tapped).toBe('nnn')
})
