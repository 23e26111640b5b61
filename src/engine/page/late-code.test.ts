import { expect, it, vi } from 'vitest'
import { lateCode } from './late-code'
import { tellEvent } from './events'

it('gets code that was out of reach once there is a connection, and tells of code that is broken', async () => {
  const lost = new TypeError('Failed to fetch dynamically imported module: /a.js')
  const load = vi.fn().mockResolvedValue('code')
  load.mockImplementationOnce(async () => {
    // Before it is known that the code has got lost.
    tellEvent('online')
    throw lost
  })
  load.mockRejectedValueOnce(lost)
  const arriving = lateCode(load)
  await vi.waitFor(() => expect(load).toHaveBeenCalledTimes(2))
  await Promise.resolve()
  tellEvent('online')
  expect(await arriving).toBe('code')

  await expect(lateCode(() => Promise.reject(new SyntaxError('Unexpected token')))).rejects.toThrow('Unexpected token')
})
