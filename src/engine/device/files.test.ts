import { expect, test } from 'vitest'
import type { Disk, FileData } from './disk'
import { createFiles } from './files'

function disk(): Disk {
  const kept = new Map<string, FileData>()
  return {
    load: async () => [...kept],
    save(changes) {
      for (const [path, data] of changes) {
        if (data === undefined) kept.delete(path)
        else kept.set(path, data)
      }
    },
  }
}

test('finds after a restart what was written, and nothing that was removed', async () => {
  const place = disk()
  const before = await createFiles(place)
  before.write('cache/design/home.json', '旧')
  before.write('cache/design/home.json', '首页')
  before.write('cache/pic/a.jpg', new Blob(['12345'], { type: 'image/jpeg' }))
  before.write('album/1.jpg', new Blob(['1']))
  before.remove('cache/pic')
  await Promise.resolve()

  const after = await createFiles(place)
  expect(after.read('cache/design/home.json')).toBe('首页')
  expect(after.cacheSize()).toBe(6)
  expect(['cache/pic/a.jpg', 'album/1.jpg'].map(after.exists)).toEqual([false, true])

  after.clearCache()
  await Promise.resolve()
  expect((await createFiles(place)).list('album')).toEqual(['album/1.jpg'])
  expect((await createFiles(place)).list('cache')).toEqual([])
})
