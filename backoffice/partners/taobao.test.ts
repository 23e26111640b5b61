import { expect, it } from 'vitest'
import { Office } from '../office.ts'
import { phoneAt } from '../testing.ts'

it('makes a promoter of the user for whom the channel address was signed', async () => {
  const { post, get, request } = phoneAt(new Office(), '13800000004')
  const { channel_url: address } = (await post('user/getUserInfo')).data
  expect(await (await request(address)).text()).toContain('许知远')
  expect((await request(address.replace(/user=\d+/, 'user=10004'), { method: 'POST' })).status).toBe(400)

  const agreed = await request(address, { method: 'POST' })
  const { relationId, specialId } = (await get('user/userToken')).data
  expect(relationId).toMatch(/^\d{10}$/)
  expect(agreed.headers.get('location')).toContain(`close=1&relation_id=${relationId}&special_id=${specialId}`)
})
