import { expect, it } from 'vitest'
import { pelDobytesToSizeVux } from './cache-size'

it.each([
  [0, '0 B'],
  [12, '12.0 B'],
  [999, '999 B'],
  [1000, '1.00 K'],
  [2048, '2.05 K'],
  [999_600, '1.00 M'],
  [123_400_000, '123 M'],
])('%d bytes are %s', (bytes, text) => expect(pelDobytesToSizeVux(bytes)).toBe(text))
