import { randomInt } from 'node:crypto'

/** A random number with `count` digits, which can't be guessed. */
export const randomDigits = (count: number) => Array.from({ length: count }, () => randomInt(10)).join('')
