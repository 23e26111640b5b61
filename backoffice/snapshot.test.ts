/*
 * Tests saving and restoring the office against real files in a temporary folder. A new office
 * that reads the same file stands in for a restart of the server.
 */
import { mkdtempSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, it, vi } from 'vitest'
import { userByUid } from './accounts/users.ts'
import { Office } from './office.ts'
import { keepOffice, readOffice } from './snapshot.ts'

const folder = mkdtempSync(join(tmpdir(), 'office-'))
const file = join(folder, 'data/office.json')

const reopened = () => {
  const office = new Office()
  readOffice(office, file)
  return office
}

it('brings the state back, and starts anew after a broken file without losing it', () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue()
  const office = reopened()
  userByUid(office, 10005)!.username = '改名了'
  // Calling the returned function at once stops the timer and writes without waiting for it.
  keepOffice(office, file)()
  expect(userByUid(reopened(), 10005)!.username).toBe('改名了')
  expect(readdirSync(join(folder, 'data'))).toEqual(['office.json'])

  const half = readFileSync(file, 'utf8').slice(0, 500)
  writeFileSync(file, half)
  expect(userByUid(reopened(), 10005)!.username).toBe('许知远')
  expect(warn).toHaveBeenCalledOnce()
  expect(readFileSync(`${file}.unreadable`, 'utf8')).toBe(half)
})

it('goes on while the disk takes nothing', async () => {
  const report = vi.spyOn(console, 'error').mockReturnValue()
  const office = reopened()
  // An ordinary file where a folder is needed makes `mkdirSync` fail.
  writeFileSync(join(folder, 'full'), '')
  const write = keepOffice(office, join(folder, 'full/office.json'), 1)
  // The timer skips its turn while `requests` is unchanged.
  office.requests++
  await vi.waitUntil(() => report.mock.calls.length)
  // Only the timer catches failures; the final write passes them on.
  expect(write).toThrow()
})
