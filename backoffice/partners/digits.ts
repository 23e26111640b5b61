import { randomInt } from 'node:crypto'

/** A number that nobody can guess, as a text of that length. */
export const digits = (count: number) => Array.from({ length: count }, () => randomInt(10)).join('')
