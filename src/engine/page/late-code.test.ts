import { expect, it, vi } from 'vitest'
import { lateCode } from './late-code'
import { tellEvent } from './events'

it('gets code that was out of reach once there is a connection, and tells of code that is broken', async () => {
  const load = vi.fn().mockRejectedValueOnce(new TypeError('Failed to fetch dynamically imported module: /a.js'))
  load.mockResolvedValue('code')
  const arriving = lateCode(load)
  await vi.waitFor(() => expect(load).toHaveBeenCalledOnce())
  await Promise.resolve()
  tellEvent('online')
  expect(await arriving).toBe('code')

  await expect(lateCode(() => Promise.reject(new SyntaxError('Unexpected token')))).rejects.toThrow('Unexpected token')
})
