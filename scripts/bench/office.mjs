/*
 * Measures how fast an office with 20,000 orders answers calls, and how many records it loses when
 * its file is damaged. The office runs in this process with its store in a temporary folder, and
 * the calls go through a phone of the testing helpers. All three figures come from a single
 * measurement, which starts when the first of them is asked for.
 */
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { Office, Store } from '../../backoffice/index.ts'
import { frozen } from '../../backoffice/office.ts'
import { phoneAt } from '../../backoffice/testing.ts'
import { trade } from '../../backoffice/trade/state.ts'

const member = '13800000004'
const manyOrders = 20_000
const billsEach = 3

/** Repeats the orders of the last months until there are as many as after some years. */
function fill(office) {
  const books = trade(office)
  const orders = books.orders.filter(Object.isFrozen)
  const bills = books.bills.filter(({ about }) => about.order)
  let order = books.orders.at(-1).id
  let bill = books.bills.at(-1).id
  // Order `i` gets the bills `3i`, `3i + 1` and `3i + 2` of the patterns, counted round: with 10
  // patterns, order 3 gets 9, 0 and 1. Each copy points to the new order's id.
  for (let i = 0; books.orders.length < manyOrders; i++) {
    books.orders.push(frozen({ ...orders[i % orders.length], id: ++order }))
    for (let j = 0; j < billsEach; j++)
      books.bills.push(frozen({ ...bills[(i * billsEach + j) % bills.length], id: ++bill, about: { order } }))
  }
}

/** Makes `count` orders of a user that were sent but not received. */
function send(office, { uid }, count) {
  const { orders } = trade(office)
  const one = orders.find(({ state, source }) => state === 'shipped' && source === 'Z')
  // `structuredClone` gives each parcel nested objects of its own, so that changing one leaves the
  // others alone. The ids follow the last one: after 500 come 501, 502 and so on.
  const parcels = Array.from({ length: count }, (_, i) => ({
    ...structuredClone(one),
    id: orders.at(-1).id + 1 + i,
    uid,
  }))
  orders.push(...parcels)
  return parcels
}

async function timed(runs, run) {
  const times = []
  for (let i = 0; i < runs; i++) {
    const start = performance.now()
    const { code } = await run(i)
    // Stops the measurement, as the time of a refused call would say nothing about the work.
    if (code !== 1) throw new Error('The call was refused')
    times.push(performance.now() - start)
  }
  return times.sort((one, other) => one - other)[runs >> 1]
}

/** Overwrites 512 bytes at five places of the file. Returns the largest number of lost records. */
function mostLost(file, count) {
  const sound = readFileSync(file)
  const { warn } = console
  console.warn = () => {}
  // Each round damages a new copy of the sound file, at 0, 1/5, 2/5, 3/5 and 4/5 of its length. A
  // new store then loads what it can, and whatever is missing from `count` is lost.
  const lost = [0, 1, 2, 3, 4].map((part) => {
    const folder = mkdtempSync(join(tmpdir(), 'bench-'))
    const start = Math.floor((part * sound.length) / 5)
    writeFileSync(join(folder, 'office.db'), Buffer.from(sound).fill(255, start, start + 512))
    const office = new Office()
    const store = new Store(office, folder)
    const { orders, bills } = trade(office)
    store.close()
    rmSync(folder, { recursive: true })
    return count - orders.length - bills.length
  })
  console.warn = warn
  return Math.max(...lost)
}

/** Measures an office with the orders of some years. */
async function measure() {
  // Also the number of parcels, because each changing call needs an order of its own.
  const runs = 40
  const folder = mkdtempSync(join(tmpdir(), 'bench-'))
  const office = new Office()
  const store = new Store(office, folder)
  fill(office)
  const phone = phoneAt(office, member)
  const parcels = send(office, phone.user, runs)
  const reading = () => phone.post('user/getUserInfo')
  // The result is dropped: this round only warms up the code before the one that counts.
  await timed(runs, reading)
  const read = await timed(runs, reading)
  const change = await timed(runs, (i) =>
    phone.post('mall_order_operation/delayConfirmreceipt', { orderid: parcels[i].id }),
  )
  store.close()
  const { orders, bills } = trade(office)
  const lost = mostLost(join(folder, 'office.db'), orders.length + bills.length)
  rmSync(folder, { recursive: true })
  return { read: `${read.toFixed(1)} ms`, change: `${change.toFixed(1)} ms`, lost: String(lost) }
}

let measured
/**
 * `??=` keeps the promise, not its result, so that later figures await the same measurement. If it
 * fails, all three fail.
 */
const figure = (name) => async () => (await (measured ??= measure()))[name]

/** The server after 20,000 orders. */
export const officeFacts = [
  { title: 'A call that reads a balance (goal: 3 ms)', run: figure('read') },
  { title: 'A call that changes an order (goal: 8 ms)', run: figure('change') },
  { title: 'Records lost with 512 bytes (goal: a handful)', run: figure('lost') },
]
