/*
 * Checks which buttons goods get for their source and state, and in which order. Being unavailable
 * leaves mall goods only the deletion, while goods of local shops keep their usual buttons and can
 * also be deleted while on sale.
 */
import { expect, it } from 'vitest'
import { actionsFor } from './actions'
import type { ShopSource } from './record'

it.each<[ShopSource, boolean, boolean, string]>([
  ['mall', true, false, '下架商品 编辑商品'],
  ['mall', false, false, '重新上架 删除商品'],
  ['mall', true, true, '删除商品'],
  ['mall', false, true, '删除商品'],
  ['o2o', true, true, '下架商品 删除商品 编辑商品'],
  ['o2o', false, true, '重新上架 删除商品'],
])('goods of %s, on sale: %s, unavailable: %s, have the buttons %s', (source, isOnSale, isUnavailable, texts) => {
  const offered = actionsFor({ source, isOnSale, isUnavailable }).map(({ text }) => text)
  expect(offered.join(' ')).toBe(texts)
})
