import { findMallGoods } from './shelves.ts'
import { mallCard, type Guest } from './records.ts'
import type { Office } from '../office.ts'
import { findGoods } from '../goods/catalogue.ts'
import { own } from '../own.ts'
import { platforms, type Platform } from '../goods/platforms.ts'
import { card } from '../goods/records.ts'

/** Goods of any platform, of the mall or of a local shop, by letter and id. */
export function anyGoods(office: Office, letter: string, id: string) {
  if (letter === 'Z' || letter === 'O') return findMallGoods(office, letter, id)
  const platform = own<{ type: Platform }>(platforms, letter)
  return platform && findGoods(platform.type, id)
}

/** The record for lists of goods from any platform, from the mall or from a local shop. */
export function anyCard(reader: Guest, letter: string, id: string) {
  const goods = anyGoods(reader.office, letter, id)
  return goods && ('store' in goods ? mallCard(reader, goods) : card(reader, goods))
}
