/*
 * Runs `settings.ts` in temporary clones, since it looks for its key files relative to its own
 * folder. The seal key has to follow `.data` into another clone, while the settings derived from
 * `.build-key` stay the same there.
 */
import { cpSync, mkdirSync, mkdtempSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, it } from 'vitest'

/** A clone of the app with these keys. */
function cloneWith(keys: Record<string, string>) {
  const clone = mkdtempSync(join(tmpdir(), 'clone-'))
  // `settings.ts` imports only a type from `index.ts`, so these two files are enough.
  for (const file of ['settings.ts', 'manifest.json']) cpSync(join('config', file), join(clone, 'config', file))
  mkdirSync(join(clone, '.data'))
  for (const [file, key] of Object.entries(keys)) writeFileSync(join(clone, file), key)
  return clone
}

const settingsOf = (clone: string): Promise<typeof import('./settings.ts')> => import(join(clone, 'config/settings.ts'))

it.each([
  ['beside the records', '.build-key'],
  ['among the records', '.data/build-key'],
])('knows its seals wherever the records go, also with a key that lay %s', async (_, file) => {
  const home = cloneWith({ [file]: 'known' })
  // This call also writes `.data/build-key` if it is missing, and the copy of `.data` below
  // carries it along.
  const seal = (await settingsOf(home)).sealKey()
  expect(seal).toBe((await settingsOf(cloneWith({ '.build-key': 'known' }))).sealKey())

  const other = cloneWith({ '.build-key': 'other' })
  const { buildSettings, sealKey } = await settingsOf(other)
  const { signPrefix } = buildSettings()
  cpSync(join(home, '.data'), join(other, '.data'), { recursive: true })
  expect(sealKey()).toBe(seal)
  expect(buildSettings().signPrefix).toBe(signPrefix)
})
