import type { FrameLocator } from '@playwright/test'
import { expect } from './app'
import type { Phone } from './phone'

export const cards = (page: FrameLocator) => page.locator('.goods-card')

/** The prices on the cards of a list, from top to bottom. */
export async function pricesOf(page: FrameLocator): Promise<number[]> {
  const texts = await cards(page).locator('.price-pair > b').allTextContents()
  return texts.map((text) => Number(text.replace('￥', '')))
}

export const isAscending = (prices: number[]) =>
  prices.length > 0 && prices.every((price, index) => !index || price >= prices[index - 1])

/** Opens the first goods of the home page, which are Taobao's. */
export async function openGoods(phone: Phone): Promise<FrameLocator> {
  await phone.started()
  await cards(phone.frame('root', 'home')).first().tap()
  const details = phone.page('goods-details*')
  await expect(details.getByText('精品推荐')).toBeVisible()
  return details
}
