import { findMallGoods } from './shelves.ts'
import { mallCard, type Guest } from './records.ts'
import type { Office } from '../office.ts'
import { findGoods } from '../goods/catalogue.ts'
import { own } from '../own.ts'
import { platforms, type Platform } from '../goods/platforms.ts'
import { card } from '../goods/records.ts'

/** Goods by the letter and the id under which users save and visit them, wherever they are sold. */
export function anyGoods(office: Office, letter: string, id: string) {
  if (letter === 'Z' || letter === 'O') return findMallGoods(office, letter, id)
  const platform = own<{ type: Platform }>(platforms, letter)
  return platform && findGoods(platform.type, id)
}

/** The same as a record for lists. */
export function anyCard(reader: Guest, letter: string, id: string) {
  const goods = anyGoods(reader.office, letter, id)
  return goods && ('store' in goods ? mallCard(reader, goods) : card(reader, goods))
}
