import { cpSync, mkdtempSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import Connection from 'libsql'
import { afterEach, expect, it, vi } from 'vitest'
import { addressOf } from '../accounts/address-book.ts'
import { register, userByMobile, userByUid } from '../accounts/users.ts'
import { dice } from '../core/random.ts'
import { letGo, openUpload, removeLoose } from '../core/uploads.ts'
import { favoritesOf } from '../goods/favorites.ts'
import { cartOf } from '../mall/cart.ts'
import { messagesOf } from '../messages/inbox.ts'
import { Office, frozen, slice, slices, type Slice } from '../office.ts'
import { phoneAt, picture } from '../testing.ts'
import { balance, points } from '../trade/books.ts'
import { caseOf, findOrder, ordersOf } from '../trade/orders.ts'
import { findStore } from '../wares/shelves.ts'
import { newShop } from '../wares/stores.ts'
import { Database, steps } from './database.ts'
import { InUse, OtherRelease, Store } from './index.ts'

const member = '13800000004'
const newFolder = () => mkdtempSync(join(tmpdir(), 'office-'))

let open: Store[] = []

/** Starts an office with the records in a folder. */
function openIn(folder: string) {
  const office = new Office()
  open.push(new Store(office, folder))
  return office
}

function closeAll() {
  for (const store of open) store.close()
  open = []
}

afterEach(closeAll)

/** Closes all offices and changes the records in a folder. */
function tamper(folder: string, change: (database: Database) => void) {
  closeAll()
  const database = new Database(join(folder, 'office.db'))
  change(database)
  database.close()
}

const aside = (folder: string) => readdirSync(join(folder, 'aside')).map((file) => join(folder, 'aside', file))

it('has on disk what a call has changed before its reply goes out', async () => {
  const folder = newFolder()
  const phone = phoneAt(openIn(folder), member)
  await phone.post('user/getUserInfo')
  const write = vi.spyOn(Database.prototype, 'write')
  expect(await phone.post('user/modifyUserInfo', { type: 'wchat', value: 'zhiyuan_xu' })).toMatchObject({ code: 1 })
  expect(write.mock.calls.map(([rows]) => rows.map(({ slice }) => slice))).toEqual([['users']])

  // A copy of the open folder is what a killed server leaves.
  const left = newFolder()
  cpSync(folder, left, { recursive: true })
  expect(userByUid(openIn(left), phone.user.uid)?.wchat).toBe('zhiyuan_xu')

  write.mockClear()
  await phone.post('user/getUserInfo')
  expect(write).not.toHaveBeenCalled()
})

it('answers alike from memory and from disk', async () => {
  const stayed = phoneAt(new Office(), member)
  const folder = newFolder()
  const home = {
    name: '许知远',
    mobile: member,
    province: '浙江省',
    city: '杭州市',
    district: '西湖区',
    street: '文三路90号',
  }
  const calls = Object.entries({ insert: home, index: {}, del: { id: 6 } })
  for (const [action, fields] of calls) {
    const reopened = phoneAt(openIn(folder), member)
    const reply = await reopened.post(`user_address/${action}`, fields)
    expect(reply).toMatchObject({ code: 1 })
    expect(reply).toEqual(await stayed.post(`user_address/${action}`, fields))
    closeAll()
  }
  expect(addressOf(openIn(folder), stayed.user, '6')).toBeUndefined()
})

it('refuses what it can’t write, and goes on with what is on disk', async () => {
  const report = vi.spyOn(console, 'error').mockReturnValue()
  const phone = phoneAt(openIn(newFolder()), member)
  const change = (value: string) => phone.post('user/modifyUserInfo', { type: 'wchat', value })
  await change('before_all')
  await phone.post('user/getUserInfo')
  const full = vi.spyOn(Database.prototype, 'write').mockImplementation(() => {
    throw new Error('The disk is full')
  })
  expect(await change('never_kept')).toMatchObject({ code: 0, msg: '数据未能保存，请稍后再试' })
  expect(await phone.post('user/getUserInfo')).toMatchObject({ code: 1, data: { wchat: 'before_all' } })
  expect(report).toHaveBeenCalledOnce()
  // Changes that are due by time fail too, but calls are still answered.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 24 * 60 * 60_000 })
  for (let count = 0; count < 2; count++) expect(await phone.post('user/getUserInfo')).toMatchObject({ code: 1 })
  expect(report).toHaveBeenCalledTimes(2)
  vi.useRealTimers()
  full.mockRestore()
  expect(await change('again_kept')).toMatchObject({ code: 1 })
})

it('keeps the pictures of records that could not be written anew', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const phone = phoneAt(openIn(newFolder()), member)
  const { office } = phone
  await phone.post('user/modifyUserInfo', { type: 'avatar', value: picture })
  letGo(office, picture)
  const full = vi.spyOn(Database.prototype, 'write').mockImplementation(() => {
    throw new Error('The disk is full')
  })
  await phone.post('user/modifyUserInfo', { type: 'wchat', value: 'never_kept' })
  full.mockRestore()
  await removeLoose(office)
  expect(await openUpload(office, picture)).toBeDefined()
})

it('opens a folder once, and says to others where', () => {
  const folder = newFolder()
  openIn(folder)
  open[0].announce('http://127.0.0.1:8080/')
  expect(() => new Store(new Office(), folder)).toThrow(new InUse('http://127.0.0.1:8080/'))
  closeAll()
  openIn(folder)
})

interface Note {
  text: string
  color?: string
}

/** Declares the slice `notes` again, as the next release of the server might do. */
function notes(changes?: Omit<Slice<{ notes: Note[] }>, 'start'>) {
  slices.delete('notes')
  return slice('notes', () => ({ notes: [{ text: 'first' }] as Note[] }), changes)
}

it('brings kept records up to date', () => {
  const folder = newFolder()
  notes()(openIn(folder)).notes.push({ text: 'kept' })
  closeAll()
  const upgrade = (kept: { notes: Note[] }) => kept.notes.forEach((note) => (note.color ??= 'red'))
  notes({ upgrade })(openIn(folder)).notes[0].color = 'blue'
  closeAll()
  expect(notes()(openIn(folder)).notes).toEqual([
    { text: 'first', color: 'blue' },
    { text: 'kept', color: 'red' },
  ])
})

/**
 * Makes a folder with the records of the first release, and with further ones. `format-1.sql` was made by that release. Add a
 * file for each release that stores records in another form, so that old records stay readable.
 */
function folderOfFirstRelease(...further: [slice: string, list: string, record: object | string][]) {
  const folder = newFolder()
  const file = new Connection(join(folder, 'office.db'))
  file.exec(readFileSync(new URL('format-1.sql', import.meta.url), 'utf8'))
  const add = file.prepare('INSERT INTO records (slice, list, key, text) VALUES (?, ?, ?, ?)')
  for (const [key, [slice, list, record]] of further.entries())
    add.run(slice, list, BigInt(10_000 + key), typeof record === 'string' ? record : JSON.stringify(record))
  file.close()
  return folder
}

it('opens what people have had since the first release', async () => {
  const folder = folderOfFirstRelease()
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2027-01-02T10:30:00Z') })

  const office = openIn(folder)
  const user = userByMobile(office, member)!
  expect(user).toMatchObject({ username: '许知远', wchat: 'zhiyuan_xu' })
  expect(ordersOf(office, user).map(({ state }) => state)).toEqual(['paid', 'refunded', 'done', 'received'])
  expect([balance(office, user), points(office, user)]).toEqual([4276, 320])
  expect(cartOf(office, user, 'Z')).toMatchObject([{ attr: ['米白', 'S'], amount: 1 }])
  expect(favoritesOf(office, user)).toHaveLength(1)
  expect(addressOf(office, user)).toMatchObject({ city: '成都市' })
  vi.useRealTimers()
})

it('renames shops that were named after their merchant’s papers, unless the merchant has chosen the name', () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  const people: [uid: number, shop: string, company: string, renamed: string][] = [
    [10002, '王小明的店铺', '', '林一舟的店铺'],
    [10003, '小明茶业有限公司', '小明茶业有限公司', '苏晚晴的店铺'],
    [10004, '可可的小店', '', '可可的小店'],
  ]
  const idOf = (uid: number) => String(9_000_000 + uid)
  const office = openIn(
    folderOfFirstRelease(
      ...people.flatMap(([uid, name, company_name]): Parameters<typeof folderOfFirstRelease> => [
        ['merchant-applications', 'all', { uid, type: '0', name: '王小明', company_name, status: 1, reason: '' }],
        ['shelves', 'opened', { ...newShop({ id: idOf(uid), name }), mobile: '13912345678' }],
      ]),
      ['shelves', 'opened', '{"id":"90'],
    ),
  )
  expect(people.map(([uid]) => findStore(office, idOf(uid))?.name)).toEqual(people.map(([, , , renamed]) => renamed))
  expect(findStore(office, idOf(10002))?.mobile).toBe('')
})

it('pays for a return that was agreed to without an address', () => {
  const store = newShop({ id: '9010002', name: '林一舟的店铺' })
  const sum = { price: 1990, goods: 1990, postage: 0, coupon: 0, balance: 1990, points: 0 }
  const order = {
    id: 900,
    number: '1',
    part: '1',
    source: 'Z',
    uid: 10005,
    state: 'received',
    since: {},
    store: store.id,
  }
  const returnTo = { name: '林一舟的店铺售后', mobile: '', address: '' }
  const claim = { id: 900, order: 900, kind: 'return', state: 'agreed', reason: '', pictures: [], calls: 0, steps: [] }
  const office = openIn(
    folderOfFirstRelease(
      ['shelves', 'opened', store],
      ['trade', 'orders', { ...order, goodsId: '1', title: '茶', choice: '', count: 1, sum, incomes: [] }],
      ['trade', 'cases', { ...claim, returnTo, time: 1 }],
    ),
  )
  const user = userByMobile(office, member)!
  const before = balance(office, user)
  office.advance(2 * 60 * 60_000)
  expect(caseOf(office, findOrder(office, 900)!)).toMatchObject({ kind: 'refund', state: 'done' })
  expect(balance(office, user) - before).toBe(1990)
})

it('takes the steps to the newest format, once, and leaves the file of a newer release alone', () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  const [folder, damaged] = [newFolder(), newFolder()]
  const file = join(folder, 'office.db')
  // A start that was interrupted leaves an empty file.
  writeFileSync(file, '')
  notes()(openIn(folder)).notes.push({ text: 'kept' })
  closeAll()
  writeFileSync(join(damaged, 'office.db'), readFileSync(file).fill(0, 0, 16))

  steps.push(`UPDATE records SET text = json_set(text, '$.color', 'red') WHERE slice = 'notes' AND list = 'notes'`)
  const colors = (folder: string) => notes()(openIn(folder)).notes.map(({ color }) => color)
  expect([colors(folder), colors(damaged)]).toEqual([Array(2).fill('red'), Array(2).fill('red')])
  closeAll()
  notes()(openIn(folder)).notes[0].color = 'blue'
  closeAll()
  expect(colors(folder)).toEqual(['blue', 'red'])
  closeAll()
  steps.pop()
  expect(() => openIn(folder)).toThrow(OtherRelease)
})

it('puts records aside that make no sense, each time, and keeps the others', () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue()
  const folder = newFolder()
  notes()(openIn(folder))
  /** Adds a record to the file. With an empty key it replaces the row for everything that is in no list. */
  const add = (list: string, key: number | string, text: string) => {
    const row = { slice: 'notes', list, key, text }
    tamper(folder, (database) => database.write([{ ...row, id: key === '' ? 1 : database.newId() }]))
    return notes()(openIn(folder)).notes.map(({ text }) => text)
  }
  expect(add('notes', 7, 'null')).toEqual(['first'])
  expect(add('notes', 8, '{"text":"sound"}')).toEqual(['first', 'sound'])
  expect(add('notes', 9, '{"te')).toEqual(['first', 'sound'])
  expect(add('', '', '{"las')).toEqual(['first', 'sound'])
  expect(warn).toHaveBeenCalledTimes(3)
  expect(aside(folder).map((file) => JSON.parse(readFileSync(file, 'utf8')))).toEqual([[null], ['{"te'], ['{"las']])
})

it('keeps long lists whole, whether their records can still change or not', () => {
  const folder = newFolder()
  const office = openIn(folder)
  const { notes: all } = notes()(office)
  const texts = Array.from({ length: 3000 }, (_, number) => `${'🦌好'.repeat(20)}${number}`)
  all.splice(0, 1, ...texts.map((text) => frozen({ text })), { text: 'last' })
  const read = () => notes()(openIn(folder)).notes.map(({ text }) => text)
  closeAll()
  expect(read()).toEqual([...texts, 'last'])

  closeAll()
  notes()(openIn(folder)).notes[0].text = 'changed'
  closeAll()
  expect(read()).toEqual(['changed', ...texts.slice(1), 'last'])
})

it('loses a handful of records where a file is damaged, and no others', () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue()
  const folder = newFolder()
  const { notes: all } = notes()(openIn(folder))
  const roll = dice('damage')
  const texts = Array.from({ length: 800 }, (_, number) => `${number} ${'好 note '.repeat(roll.skewed(1, 600))}`)
  all.splice(0, 1, ...texts.map((text) => ({ text })))
  closeAll()
  // The latest changes are only in the log, as after a killed server.
  texts[600] = notes()(openIn(folder)).notes[600].text = 'late'
  open[0].write(['notes'])
  const [sound, log] = ['office.db', 'office.db-wal'].map((file) => readFileSync(join(folder, file)))
  closeAll()

  const pageSize = 4096
  const spots = [0, pageSize, ...Array.from({ length: 16 }, () => roll.between(0, sound.length - 512))]
  for (const [turn, spot] of spots.entries()) {
    const bytes = Buffer.from(sound)
    for (let at = spot; at < spot + 512; at++) bytes[at] = [0, 255, roll.between(0, 255)][turn % 3]
    const damaged = newFolder()
    writeFileSync(join(damaged, 'office.db'), bytes)
    writeFileSync(join(damaged, 'office.db-wal'), log)
    const left = notes()(openIn(damaged)).notes.map(({ text }) => text)
    const remaining = new Set(left)
    expect(left).toEqual(texts.filter((text) => remaining.has(text)))
    expect(texts.length - left.length, `at ${spot}`).toBeLessThan(30)
    closeAll()
  }
  expect(warn).toHaveBeenCalled()

  writeFileSync(join(folder, 'office.db'), 'no database at all')
  expect(notes()(openIn(folder)).notes).toEqual([{ text: 'first' }])
  expect(readFileSync(aside(folder)[0], 'utf8')).toBe('no database at all')
})

it('begins everything on the first day, so that newcomers are greeted once and live nowhere yet', async () => {
  const office = openIn(newFolder())
  const { uid } = register(office, { mobile: '13912345678', payPassword: 'sealed', inviter: 10002 })
  const user = userByUid(office, uid)!
  expect(messagesOf(office, user)).toHaveLength(1)
  expect(addressOf(office, user)).toBeUndefined()
})
