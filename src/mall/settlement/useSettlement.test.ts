/*
 * Checks that reloading a settlement keeps what the buyer has entered, even if a line has
 * disappeared and the others have moved up. A faked server answers the load that starts on
 * creation, then a second one with fewer goods.
 */
import { beforeEach, expect, it } from 'vitest'
import { fakeServer, logIn } from '@/core/testing'
import { fakePhone } from '@/engine/testing'
import { useSettlement } from './useSettlement'

beforeEach(() => {
  fakePhone()
  logIn()
})

const settled = () => new Promise((done) => setTimeout(done))

const line = (goods_id: string, total_num: number) => ({
  goods_id,
  total_num,
  goods_attr: '',
  goods_price: 10,
  recordMoney: 10,
  lose: 1,
  xianzhi: 0,
  is_goshop: 0,
  postage: 0,
})
const milkTea = line('1', 3)
const lemonTea = line('2', 1)

it('keeps the number of pieces in a line when other goods have left the shelf', async () => {
  const reply = (...lists: object[]) => ({ o2o_order_settlement: { code: 1, data: { lists } } })
  fakeServer(reply(milkTea, lemonTea))
  const settlement = useSettlement('o2o', { type: 'cart', cartId: '1,2,' })
  // Creation doesn't return its load, so the test waits for a timer before it uses the lines.
  await settled()
  settlement.setCount(settlement.state.lines[1], 2)
  settlement.state.lines[1].remark = '少冰'
  expect(settlement.due).toBe('50.00')

  fakeServer(reply(lemonTea))
  await settlement.load()
  // The server still says 1 piece. The 2 comes from the old line, found by goods and choice, not
  // by position.
  expect(settlement.state.lines).toMatchObject([{ goods_id: '2', total_num: 2, remark: '少冰' }])
  expect(settlement.due).toBe('20.00')
})
