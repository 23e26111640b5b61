import { afterEach, expect, it } from 'vitest'
import { createApp, nextTick, type App, type Component } from 'vue'
import { fakeServer } from '@/core/testing'
import { storage, type Plain } from '@/engine/page'
import { fakePhone } from '@/engine/testing'
import chosePay from './chose-pay.vue'
import editCode from './edit-code.vue'
import editGoodsNum from './edit-goods-num.vue'

let app: App | undefined

afterEach(() => app?.unmount())

function open(page: Component, pageParam: Plain = {}, stored: Plain = {}) {
  const phone = fakePhone({ frame: 'popup', pageParam })
  for (const [key, value] of Object.entries(stored)) storage.set(key, value)
  const screen = document.createElement('div')
  app = createApp(page)
  app.mount(screen)
  const field = () => screen.querySelector('input')!
  return {
    phone,
    field,
    text: () => screen.textContent,
    button: (name: string) => [...screen.querySelectorAll('button')].find(({ textContent }) => textContent === name)!,
    type(text: string) {
      field().value = text
      field().dispatchEvent(new Event('input'))
      return nextTick()
    },
  }
}

const settled = () => new Promise((done) => setTimeout(done))

it('changes the quantity of a line in the cart', async () => {
  const calls = fakeServer({
    'o2o_mall_cart/modifyAmount': ({ nums }) => ({ code: nums === '4' ? 1 : 0, msg: '库存不足' }),
  })
  const popup = open(editGoodsNum, { goods: { id: 8, total_num: '2', stock: 4 }, curent: 2 })
  expect(popup.field().value).toBe('2')

  await popup.type('0x03')
  expect(popup.field().value).toBe('3')
  popup.button('确定').click()
  await settled()
  expect(popup.phone.toasts).toEqual(['库存不足'])

  await popup.type('5')
  popup.button('确定').click()
  await settled()
  await popup.type('4')
  popup.button('确定').click()
  await settled()
  expect(popup.phone.toasts).toEqual(['库存不足', '已达最大库存'])
  expect(calls.map(({ fields }) => fields.nums)).toEqual(['3', '4'])
  expect(popup.phone.answers).toEqual([{ name: 'goodsNum', payload: { num: 4 } }])

  await popup.type('')
  expect(popup.button('确定').disabled).toBe(true)
})

it('answers a settlement page without asking the server', () => {
  const popup = open(editGoodsNum, { goods: { total_num: 2, stock: 4 } })
  popup.button('确定').click()
  expect(popup.phone.answers).toEqual([{ name: 'goodsNum', payload: { num: 2 } }])
})

it('takes an invitation code of six letters and digits while changes remain', async () => {
  fakeServer({ 'user/getCode': { code: 1, data: 3 } })
  const popup = open(editCode, {}, { agentType: 1, code_num: 2 })
  await settled()
  expect(popup.text()).toContain('您已经修改了2次,还剩余1次修改次数')
  await popup.type('AB12c')
  expect(popup.button('保存').disabled).toBe(true)
  await popup.type('AB12cd')
  expect(popup.button('保存').disabled).toBe(false)
  await popup.type('AB-12c')
  expect(popup.field().value).toBe('')
})

it.each([
  ['', ['余额快捷支付', '微信支付', '支付宝']],
  ['balance', ['微信支付', '支付宝']],
  ['balance,wechat,alipay', []],
])('offers the ways to pay that "%s" leaves', (noPay, names) => {
  const popup = open(chosePay, { noPay }, { setting: { wxpay: 1, alipay: '1' } })
  expect(['余额快捷支付', '微信支付', '支付宝'].filter((name) => popup.text()?.includes(name))).toEqual(names)
})
