import type { FrameLocator } from '@playwright/test'
import { payPassword } from '../../backoffice/index.ts'
import { expect } from './app'
import type { Phone } from './phone'

/** Chooses the first value in each group of the variant picker. */
export async function chooseVariant(phone: Phone): Promise<FrameLocator> {
  const picker = phone.frame('goods-details*', 'attrAlert')
  const buy = picker.locator('footer button').last()
  await expect(buy).toBeDisabled()
  for (const group of await picker.locator('.groups > p').all()) await group.getByRole('button').first().tap()
  await expect(buy).toBeEnabled()
  return picker
}

/** Enters the pay password on the keypad of a page. */
export async function typePassword(page: FrameLocator) {
  for (const digit of payPassword) await page.getByRole('button', { name: digit, exact: true }).tap()
}
