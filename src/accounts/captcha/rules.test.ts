import { expect, it, vi } from 'vitest'
import { isByHand, isPlaced, pieceLeft, randomHole } from './rules'

it.each([
  [190.5, false],
  [191, true],
  [209.9, true],
  [210, false],
])('a piece at %d fits a hole at 200: %s', (left, placed) => {
  expect(isPlaced(left, { x: 200, y: 50 })).toBe(placed)
})

it.each([
  ['a level line is the drag of a program', [0, 0, 0], false],
  ['a line that goes up and down is the drag of a hand', [0, 1, 3, 2], true],
  ['a level line at another height than the start is the drag of a hand', [4, 4, 4], true],
])('%s', (_what, trail, byHand) => {
  expect(isByHand(trail)).toBe(byHand)
})

it('puts the hole where the piece can reach it, away from its start', () => {
  for (const extreme of [0, 0.999999]) {
    vi.spyOn(Math, 'random').mockReturnValue(extreme)
    const { x, y } = randomHole()
    expect(x).toBeGreaterThanOrEqual(72)
    expect(x).toBeLessThanOrEqual(pieceLeft(301))
    expect(y).toBeGreaterThanOrEqual(30)
    expect(y).toBeLessThanOrEqual(133)
  }
})
