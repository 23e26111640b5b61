import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, it } from 'vitest'
import { inFolder, inMemory } from './files.ts'

const folder = mkdtempSync(join(tmpdir(), 'files-'))
afterAll(() => rmSync(folder, { recursive: true }))

it.each([
  ['in memory', inMemory()],
  ['in a folder', inFolder(folder)],
])('keeps files %s', async (_, files) => {
  const name = 'shorts/addvideo/film.mp4'
  const read = async () => (await files.open(name))?.text()
  expect(await read()).toBeUndefined()
  await files.remove(name)

  const brokenOff = new ReadableStream({
    start(film) {
      film.enqueue(new TextEncoder().encode('half'))
      film.error(new Error('The line is dead'))
    },
  })
  await expect(files.write(name, brokenOff)).rejects.toThrow('The line is dead')
  expect(await read()).toBeUndefined()

  await files.write(name, new Blob(['a film']).stream())
  expect(await read()).toBe('a film')
  await files.write(name, new TextEncoder().encode('another'))
  expect(await (await files.open(name))?.slice(2, 5).text()).toBe('oth')
  await files.remove(name)
  expect(await read()).toBeUndefined()
})
