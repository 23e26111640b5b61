import { expect, it, vi } from 'vitest'
import { importWhenOnline } from './import-when-online'
import { tellEvent } from './events'

it('imports code again when the phone is online, and reports broken code', async () => {
  const lost = new TypeError('Failed to fetch dynamically imported module: /a.js')
  const load = vi.fn().mockResolvedValue('code')
  load.mockImplementationOnce(async () => {
    // The phone is online again before the failure is known.
    tellEvent('online')
    throw lost
  })
  load.mockRejectedValueOnce(lost)
  const arriving = importWhenOnline(load)
  await vi.waitFor(() => expect(load).toHaveBeenCalledTimes(2))
  await Promise.resolve()
  tellEvent('online')
  expect(await arriving).toBe('code')

  await expect(importWhenOnline(() => Promise.reject(new SyntaxError('Unexpected token')))).rejects.toThrow(
    'Unexpected token',
  )
})
