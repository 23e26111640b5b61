import { expect, type Locator, type Page } from '@playwright/test'
import sharp from 'sharp'

/** Adds a picture from the album to each slot, one after the other. */
export async function addPictures(page: Page, slots: Locator) {
  const buffer = await sharp({ create: { width: 80, height: 50, channels: 3, background: '#9bd' } })
    .jpeg()
    .toBuffer()
  for (const slot of await slots.all()) {
    await slot.tap()
    const album = page.getByText('从相册中选择')
    await album.tap()
    await page.locator('input[type=file]').setInputFiles({ name: 'IMG_1.JPG', mimeType: 'image/jpeg', buffer })
    // The slot is disabled while its picture is uploaded.
    await expect(slot).toBeEnabled()
    // Waits until the sheets have closed.
    await expect(album.or(page.locator('input[type=file]'))).toHaveCount(0)
  }
}
