import { expect, type Locator, type Page } from '@playwright/test'
import sharp from 'sharp'

/** The user fills places for pictures from the album, one after the other. */
export async function addPictures(page: Page, slots: Locator) {
  const buffer = await sharp({ create: { width: 80, height: 50, channels: 3, background: '#9bd' } })
    .jpeg()
    .toBuffer()
  for (const slot of await slots.all()) {
    await slot.tap()
    const album = page.getByText('从相册中选择')
    await album.tap()
    await page.locator('input[type=file]').setInputFiles({ name: 'IMG_1.JPG', mimeType: 'image/jpeg', buffer })
    // A picture on its way keeps its place from being tapped.
    await expect(slot).toBeEnabled()
    // What has been chosen from slides out.
    await expect(album.or(page.locator('input[type=file]'))).toHaveCount(0)
  }
}
