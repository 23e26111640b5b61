import { expect, it } from 'vitest'
import { channelIds } from './channel'

it("takes a user's channel ids from the operator's own pages only", () => {
  const query = 'close=1&relation_id=11&special_id=22'
  expect(channelIds(`${location.origin}/done?${query}`)).toMatchObject({
    close: '1',
    relationId: '11',
    specialId: '22',
  })
  expect(channelIds(`https://elsewhere.example/?to=${location.origin}/done?${query}`)).toBeUndefined()
})
