/** Numbers that look random but are the same for the same text, at every start and on every machine. */
export interface Dice {
  /** From 0 up to, but not including, 1. */
  next(): number
  /** A whole number from `from` to `to`, both included. */
  between(from: number, to: number): number
  /** As `between`, but small numbers come much more often than large ones, as in sales figures. */
  skewed(from: number, to: number): number
  chance(share: number): boolean
  pick<T>(list: readonly T[]): T
  /** So many different elements, in random order. */
  some<T>(list: readonly T[], count: number): T[]
}

/** A whole number from 0 to 2³² − 1 made of a text. */
export function hash(text: string): number {
  let value = 0x811c9dc5
  for (const char of text) value = Math.imul(value ^ char.codePointAt(0)!, 0x01000193)
  value ^= value >>> 15
  value = Math.imul(value, 0x735a2d97)
  return (value ^ (value >>> 15)) >>> 0
}

export function dice(seed: string): Dice {
  let state = hash(seed)

  const next = () => {
    state = (state + 0x6d2b79f5) | 0
    let value = Math.imul(state ^ (state >>> 15), state | 1)
    value ^= value + Math.imul(value ^ (value >>> 7), value | 61)
    return ((value ^ (value >>> 14)) >>> 0) / 2 ** 32
  }
  const between = (from: number, to: number) => from + Math.floor(next() * (to - from + 1))

  return {
    next,
    between,
    skewed: (from, to) => Math.round(from * (to / from) ** next()),
    chance: (share) => next() < share,
    pick: (list) => list[between(0, list.length - 1)],
    some(list, count) {
      const rest = [...list]
      return Array.from({ length: Math.min(count, list.length) }, () => rest.splice(between(0, rest.length - 1), 1)[0])
    },
  }
}

/** A number of so many digits, the first never 0, as outside platforms number their goods and shops. */
export function digits(seed: string, length: number): string {
  const roll = dice(seed)
  return Array.from({ length }, (_, place) => roll.between(place ? 0 : 1, 9)).join('')
}
