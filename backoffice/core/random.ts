/** The hash of a text, from 0 to 2³² − 1. */
export function hash(text: string): number {
  let value = 0x811c9dc5
  for (const char of text) value = Math.imul(value ^ char.codePointAt(0)!, 0x01000193)
  value ^= value >>> 15
  value = Math.imul(value, 0x735a2d97)
  return (value ^ (value >>> 15)) >>> 0
}

/** Pseudo-random numbers. The same seed gives the same numbers, at every start and on every machine. */
export class Dice {
  #state: number

  constructor(seed: string) {
    this.#state = hash(seed)
  }

  /** From 0 up to, but not including, 1. */
  next(): number {
    this.#state = (this.#state + 0x6d2b79f5) | 0
    let value = Math.imul(this.#state ^ (this.#state >>> 15), this.#state | 1)
    value ^= value + Math.imul(value ^ (value >>> 7), value | 61)
    return ((value ^ (value >>> 14)) >>> 0) / 2 ** 32
  }

  /** A whole number from `from` to `to`, both included. */
  between(from: number, to: number): number {
    return from + Math.floor(this.next() * (to - from + 1))
  }

  /** Like `between`, but small numbers are much more frequent, as in sales figures. */
  skewed(from: number, to: number): number {
    return Math.round(from * (to / from) ** this.next())
  }

  chance(share: number): boolean {
    return this.next() < share
  }

  pick<T>(list: readonly T[]): T {
    return list[this.between(0, list.length - 1)]
  }

  /** `count` different elements in random order. */
  some<T>(list: readonly T[], count: number): T[] {
    const rest = [...list]
    return Array.from(
      { length: Math.min(count, list.length) },
      () => rest.splice(this.between(0, rest.length - 1), 1)[0],
    )
  }
}

export const dice = (seed: string) => new Dice(seed)

/** An id of `length` digits, like those of goods and shops on the platforms. The first digit is never 0. */
export function digits(seed: string, length: number): string {
  const roll = dice(seed)
  return Array.from({ length }, (_, index) => roll.between(index ? 0 : 1, 9)).join('')
}
