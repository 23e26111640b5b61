import { readFileSync } from 'node:fs'
import { expect, it } from 'vitest'
import { fontFile, iconFont } from './icons.mjs'

it('has made the icon font anew since its table changed', async () => {
  expect(Buffer.from(await iconFont()).equals(readFileSync(fontFile))).toBe(true)
})
