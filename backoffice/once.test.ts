import { mkdtempSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, it, vi } from 'vitest'
import { payPassword } from './accounts/people.ts'
import { md5 } from './core/signature.ts'
import { Office } from './office.ts'
import { Database } from './store/database.ts'
import { Store } from './store/index.ts'
import { phoneAt } from './testing.ts'
import { balance } from './trade/books.ts'

const member = '13800000004'

function investor(office = new Office()) {
  const phone = phoneAt(office, member)
  const transfer = async (callMark: string, money = 1) => {
    const proof = await phone.post('user/payValidation', { payPassword: md5(payPassword) })
    return phone.post('block/transfer', { type: 0, money, callMark, ...proof.data })
  }
  return { office, transfer, coins: () => balance(office, phone.user, 'coins') / 100 }
}

it('does once what a phone asks for twice, later or at the same time, and gives the same answer', async () => {
  const { office, transfer, coins } = investor()
  const before = coins()
  office.faults.lose('block/transfer')
  expect(await transfer('a')).toBe('')
  office.faults.clear()
  expect(await transfer('a')).toMatchObject({ code: 1, msg: '操作成功' })
  expect(await Promise.all([transfer('b'), transfer('b')])).toMatchObject([{ code: 1 }, { code: 1 }])
  expect(coins()).toBe(before + 2)
})

it('lets a refused call be tried again', async () => {
  const { transfer, coins } = investor()
  const before = coins()
  expect(await transfer('a', 1e6)).toMatchObject({ code: 0 })
  expect(await transfer('a')).toMatchObject({ code: 1 })
  expect(coins()).toBe(before + 1)
})

it('says to nobody that something is done which could not be written', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const office = new Office()
  const store = new Store(office, mkdtempSync(join(tmpdir(), 'office-')))
  const { transfer, coins } = investor(office)
  const before = coins()
  const write = Database.prototype.write
  const isMove = (texts: Parameters<typeof write>[0]) => texts.some(({ slice }) => slice === 'answers')
  const full = vi.spyOn(Database.prototype, 'write').mockImplementation(function (this: Database, texts) {
    if (isMove(texts)) throw new Error('The disk is full')
    write.call(this, texts)
  })
  expect(await Promise.all([transfer('a'), transfer('a')])).toMatchObject([{ code: 0 }, { code: 0 }])
  full.mockRestore()
  expect(await transfer('a')).toMatchObject({ code: 1 })
  expect(coins()).toBe(before + 1)
  store.close()
})
